import type { HotZone } from '../hot-zones/zone-place'

export interface PopupOption {
  /** The key by which links and welcomes of the page open it. */
  uid?: string
  img?: { url?: string, hot?: HotZone[] }
  /** Sizes in those of the editor, as text. */
  customWidth?: string
  customHeight?: string
  closeIconUrl?: string
  customIconWidth?: string
  customIconHeight?: string
  /** 1 under the picture, 2 in its upper right corner, anything else close under the picture. */
  iconPosition?: number
  positionY?: number
  positionX?: number
  radiusTop?: number
  radiusBottom?: number
}
