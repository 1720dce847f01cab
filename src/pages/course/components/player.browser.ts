/** The component as the view layer knows it. */
interface Owner { $el: HTMLElement }

/** Draws the state by itself: a message to the script layer could arrive after the page has closed, which the runtime cannot bear. */
function showPlayback({ paused, ended, currentTime, duration, error }: HTMLVideoElement, { $el }: Owner) {
  $el.dataset.playback = error ? 'broken' : paused || ended ? 'paused' : 'playing'
  $el.style.setProperty('--progress', `${ended ? 100 : duration > 0 ? currentTime / duration * 100 : 0}%`)
}

function createVideo(src: string, owner: Owner) {
  const video = Object.assign(document.createElement('video'), { src, autoplay: true, playsInline: true })
  video.style.cssText = 'display:block;width:100%;height:100%;object-fit:contain'
  // A play that the system refuses leaves it paused, which the page shows
  video.addEventListener('click', () => video.paused ? video.play().catch(() => {}) : video.pause())
  for (const event of ['play', 'pause', 'ended', 'timeupdate', 'error'])
    video.addEventListener(event, () => showPlayback(video, owner))
  return video
}

/** Plays the video in the page's own web view. The runtime's player is a native view on a phone, and would cover all controls. */
export default {
  methods: {
    onSource(src: string, _previous: unknown, owner: Owner) {
      if (src && !owner.$el.querySelector('video'))
        owner.$el.querySelector('#courseVideo')!.appendChild(createVideo(src, owner))
    },

    onShown(isShown: boolean, _previous: unknown, owner: Owner) {
      if (!isShown)
        owner.$el?.querySelector('video')?.pause()
    },
  },
}
