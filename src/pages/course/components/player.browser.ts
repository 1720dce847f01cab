/** The component as the view layer knows it. */
interface Owner {
  $el: Element
  callMethod: (name: string, value?: unknown) => void
}

/** `progress` in per cent. */
export interface Playback { paused: boolean, progress: number, isBroken: boolean }

function createVideo(src: string, owner: Owner) {
  const video = Object.assign(document.createElement('video'), { src, autoplay: true, playsInline: true })
  video.style.cssText = 'display:block;width:100%;height:100%;object-fit:contain'
  // A play that the system refuses leaves it paused, which the page shows
  video.addEventListener('click', () => video.paused ? video.play().catch(() => {}) : video.pause())
  for (const event of ['play', 'pause', 'ended', 'timeupdate', 'error']) {
    video.addEventListener(event, () => {
      const { paused, ended, currentTime, duration, error } = video
      const playback: Playback = { paused: paused || ended, progress: ended ? 100 : duration > 0 ? currentTime / duration * 100 : 0, isBroken: !!error }
      owner.callMethod('onPlayback', playback)
    })
  }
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
