/** The browser's position service. It asks for the permission itself: a refusal is no failure to tell the user of. */
export const browserPosition = {
  getCurrentPosition(
    found: (position: GeolocationPosition) => void,
    failed: (error?: GeolocationPositionError) => void,
    options: PositionOptions,
  ) {
    if (!navigator.geolocation)
      return failed()
    navigator.geolocation.getCurrentPosition(found, error => failed(error.code === error.PERMISSION_DENIED ? undefined : error), options)
  },
}
