/** "Close December, and say why: the auditors come", "it will be late and say sorry": what the reader is to hear, without the order to say it. */
export const saidAloud = (text: string) =>
  text
    .replace(SAY_WHY, ': ')
    .replace(SAY_SORRY, (_all, word: string) => `. ${/^s/i.test(word) ? 'Sorry' : 'Thank you'}!`)

const SAY =
  '[,;.]?\\s+(?:and|also)\\s+(?:(?:say|write|explain)|tell (?:him|her|them)|let (?:him|her|them) know)'
const SAY_WHY = new RegExp(`${SAY}\\s+why\\s*[:,–-]\\s*`, 'iu')
const SAY_SORRY = new RegExp(
  `${SAY}\\s+(?:(?:i['’]?m|i am|we['’]?re|we are)\\s+)?(sorry|thanks|thank you)[\\s.!]*$`,
  'iu',
)
