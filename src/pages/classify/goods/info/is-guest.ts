import { useUserStore } from '@/common/stores'

/** Nobody is logged in. Right after the start the record of a logged-in user may still be on its way. */
export const isGuest = () => !useUserStore().isLogin && !uni.getStorageSync('token')
