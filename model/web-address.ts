/** A plain web address, or nothing. */
export const safeHttpUrl = (text: string) => (/^https?:\/\/[^\s"'<>]+$/i.test(text) ? text : '')
