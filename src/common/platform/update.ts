/** The version that runs now: an installed package counts, not only the app it came into. */
export function installedVersion(): string {
  const { appWgtVersion, appVersion } = uni.getAppBaseInfo()
  return appWgtVersion || appVersion || ''
}

/** Downloads and installs an update package. It takes effect after a restart. */
export async function installPackage(url: string) {
  // #ifdef APP-PLUS
  if (!url.startsWith('https:') && !import.meta.env.DEV)
    throw new Error('A package has to come over https')
  const { statusCode, tempFilePath } = await uni.downloadFile({ url })
  if (statusCode !== 200)
    throw new Error(`No package: ${statusCode}`)
  await new Promise((done, fail) => plus.runtime.install(tempFilePath, { force: false }, done, fail))
  // #endif
}

/** The app's page in a store, which may have a URL that only the store knows: "itms-apps://…", "market://…". */
export function openAppStore(url: string) {
  // #ifdef APP-PLUS
  plus.runtime.openURL(url, error => console.error(error))
  // #endif
}

export function restartApp() {
  // #ifdef APP-PLUS
  plus.runtime.restart()
  // #endif
}
