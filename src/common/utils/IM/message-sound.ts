let newMessageSound: UniApp.InnerAudioContext | undefined

/** Rings for a new message, except on a phone that is mute. */
export function playMessageSound() {
  // #ifdef APP-PLUS
  if (plus.os.name === 'Android' && plus.device.getVolume() === 0)
    return
  // #endif
  // "ambient" leaves the user's music playing
  newMessageSound ??= Object.assign(uni.createInnerAudioContext(), { src: '/static/newMsg.mp3', sessionCategory: 'ambient' })
  newMessageSound.play()
}
