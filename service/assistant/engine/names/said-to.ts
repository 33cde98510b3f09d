const ADDRESS = /^[\p{L}\p{M}]+ (?:bh?ai|vai|apa|apu|sir|madam|ভাই|আপা|আপু|স্যার|ম্যাডাম)\s?[,।]\s*(?=\S)/iu

/** "Tanvir bhai, kal casual chuti lagbe" is said to him, and not about him. */
export const withoutAddress = (text: string) => text.replace(ADDRESS, '')
