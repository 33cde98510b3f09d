/** What somebody applies with, as it is noted with their application. */
export function deviceKind() {
  const { userAgent } = navigator
  if (/android/i.test(userAgent)) return 'android'
  if (/iphone|ipad|ipod/i.test(userAgent)) return 'ios'
  return /mobile/i.test(userAgent) ? 'mobile' : 'desktop'
}
