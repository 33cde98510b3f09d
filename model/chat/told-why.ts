import { asRequestInBangla } from './request-in-bangla'

/** "Tell her the shipment is that day", "tell him why: …", "reason: …", "bolo je …", typed where somebody is to read why: without the order. */
export const withoutTelling = (text: string) =>
  text
    .normalize('NFKC')
    .replace(TELLS_WHY, '')
    .replace(TELLS_LAST, (_, toDo: string) => asRequestInBangla(toDo))

/** "Shipment ache, 15 er por nite bolo": to them, that is “niben”. */
const TELLS_LAST = new RegExp(
  '(?<=^|[,;.।] ?)((?:(?!(?:ke|কে) )[^,;.।]){3,80}(?:te|তে)) (?:bol(?:o|en|un|io|iyo|iyen|be[n]?)|bole d(?:ao|en|in|io)|বল(?:ো|েন|ুন|িও|িয়েন|বেন)|বলে দ(?:াও|েন|িন|িও))(?=[\\s.!।]*$)'.normalize(
    'NFKC',
  ),
  'iu',
)

const WHY = '(?:why|keno|কেন)(?= ?[:,–-])'
const TELLS_WHY = new RegExp(
  [
    `^(?:${WHY}|(?:(?:the )?reason|karon|কারণ)(?: (?:is|holo|হলো))?`,
    '|(?:(?:please|pls|just) )*(?:say|write|(?:tell|inform) (?:him|her|them)|let (?:him|her|them) know)',
    `(?: ${WHY})?`,
    '|(?:(?:take|oke|unake|তাকে|ওকে|উনাকে) )?(?:bol(?:o|en|un|e d(?:ao|en|in))|বলো|বলেন|বলুন|বলে দ(?:াও|েন|িন)))',
    '(?:[\\s:,–-]+(?:that|to|because|je|যে)(?=\\s))?[\\s:,–-]+(?=\\S.{2,})',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)
