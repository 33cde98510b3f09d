// What patterns for “Nusrat apa ke bolo …” and “নুসরাত আপাকে বলো …” are made of

/** What people politely say behind a name */
export const POLITE = '(?:bh?ai|vai|apa|apu|sir|madam|ভাই|আপা|আপু|স্যার|ম্যাডাম)'

/** One name, also with that behind it */
export const CALLED = `[\\p{L}\\p{M}]+(?: ${POLITE})?`

/** That they are told, before any ending: "ke bolen", "কে জানাও", also as well: "keo bolo" */
export const KE_BOLO = '(?:ke|কে)(?: ?[oও])? (?:bol|jana|বল|জানা)'
