/** Whether an address is the careers site's; all others are the app's. */
export const isApplyPath = (path: string) => /^\/(careers|jobs|apply|me)(?![^/?#])/.test(path)
