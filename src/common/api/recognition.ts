import { apiClient } from '@/common/request'

/** What was read from one side of an ID card. Whatever could not be read is absent. */
export interface IdCardOcr {
  /** The face side. */
  name?: string
  num?: string
  /** "男" or "女". */
  sex?: string
  address?: string
  /** The back side, as "20160308". A long-term card has no end. */
  start_date?: string
  end_date?: string
}

export interface LicenseOcr {
  name?: string
  reg_num?: string
  /** As "20160308". */
  establish_date?: string
  valid_period?: string
}

/** `imgFile` is the full link of an uploaded photo. */
export const recognizeIdCard = (data: { imgFile: string, side: 'face' | 'back' }) => apiClient.post<IdCardOcr | null>('system/api/ocr/idcard', { data })

export const recognizeBusinessLicense = (data: { imgFile: string, side: 'face' }) => apiClient.post<LicenseOcr | null>('system/api/ocr/license', { data })
