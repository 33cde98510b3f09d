/** The message alone, of an answer that may introduce it, put it in quotes or link to pages of the app. */
export const cleanReply = (text: string) =>
  text
    .trim()
    .replace(/^(here's|here is) ((a|the|your) )?(draft|message)[^:\n]*:[^\S\n]*\n\s*/i, '')
    .replace(/^["“](.*)["”]$/s, '$1')
    .replaceAll(/\[([^\]\n]+)\]\([a-z]+:[^\s)]+\)/g, '$1')
    .trim()
