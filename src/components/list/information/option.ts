import type { ArticleCategory } from '@/common/api/articles'
import type { BlockStyleOptions } from '@/common/decoration'
import type { ArticleStyle } from '@/components/articles/article-style'

export interface InformationOption extends BlockStyleOptions, ArticleStyle {
  titleText?: string
  titleShow?: boolean
  titleColor?: string
  titleLineColor?: string
  /** 2 a list, 4 cards in two columns, anything else cards one below the other. */
  layoutType?: number
  /** Kind of the articles; 3 is all of them. */
  dateType?: number
  /** More articles come as the shopper reaches the end of the page. */
  reachBottom?: boolean
  /** 1 tabs of all categories, 2 those of `classifyList`, 3 no tabs: the one category. */
  classifyType?: number
  classifyList?: ArticleCategory[]
  newsCategoryId?: string | number
  activeTextColor?: string
  inactiveColor?: string
  imgRadiusTop?: number
  imgRadiusBottom?: number
}
