/** What an article tells, and in which colours. */
export interface ArticleStyle {
  itemTitleShow?: boolean
  itemTitleColor?: string
  sourceShow?: boolean
  sourceColor?: string
  readingShow?: boolean
  readingColor?: string
}
