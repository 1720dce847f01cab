import type { UserInfo } from '@/common/api/user'
import { updateUserProfile, uploadAvatar } from '@/common/api/settings'
import { tellFailure, useSubmit } from '@/common/hooks/use-submit'
import { useUserStore } from '@/common/stores'
import { chooseImageWithPermission } from '@/common/utils/permission'

/** What the shopper changes in their profile without leaving the page. */
export function useProfile() {
  const user = useUserStore()

  const change = (profile: Parameters<typeof updateUserProfile>[0]) =>
    updateUserProfile(profile).then(user.getUserInfo).catch(tellFailure)

  const [sendPicture, sendingPicture] = useSubmit(async (path: string) => {
    await uploadAvatar(path)
    await user.getUserInfo()
  }, { stays: true })

  async function changePicture() {
    const chosen = await chooseImageWithPermission({ count: 1, sizeType: ['compressed'] }).catch(() => undefined) // the user cancelled
    if (chosen)
      sendPicture(chosen.tempFiles[0].tempFilePath)
  }

  return {
    changePicture,
    sendingPicture,
    changeSex: (userSex: UserInfo['userSex']) => change({ userSex: Number(userSex) }),
    changeBirthday: (userBirthday: string) => change({ userBirthday }),
  }
}
