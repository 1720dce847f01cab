// @unocss-include
import type { ChatSession } from '@/common/api/chat'
import { computed } from 'vue'
import { contentTypes } from '@/common/api/chat'
import { hasChat } from '@/common/hooks/use-customer-service'
import { useLoad, useRecord } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { useIMStore, useUserStore } from '@/common/stores'
import { codeOf, isCode } from '@/common/utils/code'
import { timeText } from '@/common/utils/date'

const groupLooks = [
  { type: 1, title: 'msg.系统消息', icon: 'i-mingcute-notification-fill', background: 'from-#ffb14a to-#ff7a2f' },
  { type: 2, title: 'msg.物流消息', icon: 'i-mingcute-truck-fill', background: 'from-#5cb8ff to-#2f7df6' },
]

/** A conversation's last message, in one line. */
export function previewOf({ msgtype, msgresume }: ChatSession) {
  return {
    [contentTypes.image]: `[${$t('public.img')}]`,
    [contentTypes.audio]: `[${$t('public.audio')}]`,
    [contentTypes.card]: $t('chat.link'),
  }[codeOf(msgtype)] ?? msgresume
}

/** The shop's messages and the chats come from two servers, and neither waits for the other. */
export function useMessageCentre() {
  const im = useIMStore()
  const { record: counts, state } = useRecord(useUserStore().getMsgCount, { when: 'shown' })
  const chats = useLoad(im.getChatMsgList, { when: hasChat ? 'shown' : 'asked' })

  const groups = computed(() => groupLooks.map(({ title, ...group }) => {
    const latest = counts.value?.find(({ type }) => isCode(type, group.type))
    const isKnown = state.value === 'ready' || state.value === 'missing'
    const preview = latest?.title || (isKnown ? $t('chat.none') : '')
    return { ...group, row: { title: $t(title), unread: latest?.unreadCount, time: timeText(latest?.createTime), preview } }
  }))

  function openChat({ chatlinkid, name, bizid }: ChatSession, index: number) {
    im.setChatMsgNotreadcount(index)
    $goTo('/pages/public/msg/detail', { user: chatlinkid, name, bId: bizid })
  }

  return { groups, chats, openChat }
}
