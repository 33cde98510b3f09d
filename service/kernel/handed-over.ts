const WHO = '(?<who>[\\p{L} .]{2,40}?)'
/** "Half of Fahim's leads" */
const SOME = '(?:(?<some>[\\p{L}\\d]+(?: [\\p{L}\\d]+)?) of )?'
const WHOSE = "(?:(?<from>(?:(?! of )[\\p{L} .]){2,40}?)['’]s|(?<own>my))"
const ALL = '(?:all )?(?:of )?(?:the )?'
/** "… while he is away", "…, I'm on leave" say only why. */
const END =
  "(?: (?:while|as|since|because|until|till|for now|from)\\b.*|[,;.] ?(?:i['’]?m|i (?:am|have|will)|s?he['’]?s|s?he (?:is|has|will)|they (?:are|have))\\b(?!.*\\b(?:but|except|not|only)\\b).*)?[.!]*$"
const NAME_IN_BANGLA = '[\\p{L}\\p{M}]{2,30}?(?: [\\p{L}\\p{M}]{2,30}?)?'
const WHO_IN_BANGLA = `(?<who>${NAME_IN_BANGLA}) ?(?:ke|k|কে)`
const WHOSE_IN_BANGLA = `(?:(?<own>amar|আমার)|(?<from>${NAME_IN_BANGLA}) ?(?:er|r|এর|ের|র))(?: (?:hat|kach?h?|হাত|কাছ)(?:e?r|ের))?(?: (?:sob|shob|সব))?`
/** "Dise" tells that somebody did. */
const GIVE_IN_BANGLA =
  '(?:(?:di[iy]?[ea]|bujh(?:iye|aye)|দিয়(?:ে|া)|বুঝিয়ে) )?(?:dao|daw|den|din|dio|diyen|দাও|দেন|দিন|দিও|দিয়েন)[.!।]*$'

/** "Lead gula", "leads gulo", "কাজগুলা": how many there are, and no part of a name */
const PLURAL_IN_BANGLA = '(?:s? ?(?:gul[aoi]|গুল[াোি]))'

/**
 * Whose things go to whom: "Give all of Fahim's leads to Tasnim", "let Tasnim take Fahim's leads", "Fahim er sob lead Tasnim ke
 * dao". What the things are called comes as a pattern for either language; its named groups are told as well.
 */
export function handedOver(things: string, inBangla: string) {
  const gives = `^(?:please )?(?:assign|reassign|give|hand|pass|transfer)(?: over)? ${ALL}${SOME}`
  const forms = [
    `${gives}${WHOSE} ${things}(?: over| on)? to ${WHO}${END}`,
    `${gives}${things} of (?<from>[\\p{L} .]{2,40}?)(?: over| on)? to ${WHO}${END}`,
    `^(?:please )?let ${WHO} (?:take over|take|do|get|have|handle) ${ALL}${WHOSE} ${things}${END}`,
    `^${WHOSE_IN_BANGLA} (?:${inBangla})${PLURAL_IN_BANGLA}? ${WHO_IN_BANGLA} ${GIVE_IN_BANGLA}`,
    `^${WHO_IN_BANGLA} ${WHOSE_IN_BANGLA} (?:${inBangla})${PLURAL_IN_BANGLA}? ${GIVE_IN_BANGLA}`,
  ].map(form => new RegExp(form.normalize('NFKC'), 'iu'))
  return (text: string): Partial<Record<'from' | 'who' | 'part' | 'one', string>> => {
    const { from, own, who, some, ...which } = forms.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
    const whose = own ? 'me' : from
    return who && whose ? { from: whose, who, ...which, ...(some && { part: some }) } : {}
  }
}
