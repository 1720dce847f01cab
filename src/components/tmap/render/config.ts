export interface Picture {
  image: string
  width: number
  height: number
  /** The point of the picture that stands on the place. */
  anchor: [x: number, y: number]
}

export const mapViewConfig = {
  option: { zoom: 15, maxZoom: 16, pitch: 0 },
  markerStyle: {
    tagging: { image: '/static/ogo/markerNew.png', width: 48, height: 48, anchor: [24, 44] },
  } as Record<string, Picture>,
  pin: {
    debounceTime: 100,
    style: { image: '/static/markerDefault.png', width: 24, height: 31, anchor: [12, 30] } as Picture,
  },
  locationControl: { image: '/static/mapCenter.png', width: 52, height: 52 },
}
