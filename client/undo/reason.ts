/** The shortest that says something. */
export const isReason = (text: string) => text.trim().length >= 4
