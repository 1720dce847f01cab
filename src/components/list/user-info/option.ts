import type { LayoutLink } from '@/common/api/layout'
import type { BlockStyleOptions } from '@/common/decoration'

interface AccountChoice { name?: string, strategy?: string }

export interface UserInfoOption extends BlockStyleOptions {
  /** 3 is a card with a row of its own for the icons; 4 centres its texts. */
  layoutType?: number
  /** The app's own look. Without it the colours and pictures below count. */
  isDefaultStyle?: boolean
  cardBackgroundType?: number
  cardBackgroundColor?: string
  cardBackgroundImage?: string
  outsideCardBackgroundType?: number
  outsideCardBackgroundColor?: string
  outsideCardBackgroundImage?: string
  insideCardBackgroundType?: number
  insideCardBackgroundColor?: string
  insideCardBackgroundImage?: string
  shadowColor?: string
  iconColor?: string
  userNameColor?: string
  /** Parts shown: 3 messages, 4 settings, 5 chain level, 6 inviter, 7 agent's area. */
  showContent?: number[]
  showUserLevelName?: boolean
  /** 0 no accounts, 1 those of `accountList`, 2 all. */
  showAccount?: number
  accountList?: AccountChoice[]
  /** Accounts that are hidden while they hold nothing, by strategy. */
  filterZeroAccounts?: string[]
  accountBackgroundType?: number
  accountBackgroundColor?: string
  accountBackgroundImage?: string
  accountNameColor?: string
  accountTextColor?: string
  accountPaddingX?: number
  accountRadiusTop?: number
  accountRadiusBottom?: number
  /** The partner's points: whether they show, their account, and where they lead. */
  showZEB?: number | boolean
  zebAccount?: AccountChoice
  zebLink?: LayoutLink
  zebHomeUrl?: string
  zebLoginUrl?: string
  zebfire?: unknown
  zebFireAccount?: AccountChoice
  extractAccount?: AccountChoice
}
