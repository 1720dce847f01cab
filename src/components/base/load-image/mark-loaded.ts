/**
 * The `onload` with which an `<img>` tells its box that it has come. It runs in the view, as it stands here: on a phone, a
 * listener of ours would cost each picture a message to the script and one back.
 *
 * A picture outside the screen does not fade in, since each fade gets a layer of its own and has the page drawn anew.
 * Those of one frame are measured together, which lays the page out once.
 */
export const markLoaded = [
  'var come=window.comePictures||(window.comePictures=[]);',
  'if(come.push(this)==1)requestAnimationFrame(()=>come.splice(0)',
  '.map(img=>[img,img.getBoundingClientRect()])',
  '.forEach(([img,at])=>{',
  'if(at.top>innerHeight||at.left>=innerWidth)img.style.transition="none";',
  'if(img.parentNode)img.parentNode.dataset.loaded=true',
  '}))',
].join('')
