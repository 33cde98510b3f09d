import { writtenSo } from '../reading/written-so'

/**
 * "Sobaike eid er shubhechha janiye ekta notice dao, shonibar 10tay shuru": the order stands behind what they are to read, or amid it, and
 * is no part of it. `of` is whose people it is for, where that isn't everybody.
 */
export function toldInNotice(typed: string): { notice: string; of?: string } | { about: string } | undefined {
  const said = (TOLD_THEN_NOTICE.exec(typed) ?? TOLD_TO_ALL.exec(typed))?.groups
  if (!said?.told || ONLY_POINTS.test(said.told)) return undefined
  const [, about] = ONLY_ABOUT.exec(said.told) ?? []
  if (about && !said.more) return { about }
  const { told, of, all = '', more } = said
  // "সবাইকে নতুন বছরের শুভেচ্ছা" is how a notice says it
  const first = all && !of && GREETS.test(told) ? `${all} ${told}` : told
  const stop = /[\u0980-\u09ff]/.test(first) ? '।' : '.'
  return { notice: more ? `${first}${stop} ${more}` : first, ...(of && { of }) }
}

const ALL = '(?:sh?obaike|sh?obai ke|সবাইকে|সবাই কে)'
const WHOM = `(?:(?:(?<of>[^\\s,;।]+(?: [^\\s,;।]+)?) )?(?<all>${ALL}) )`
const IT = '(?:[,;।]? ?(?:eta|sheta|seta|ei kotha(?:ta)?|এটা|সেটা|(?:এই|এ) কথা(?:টা)?))?'
const GIVE = '(?:d(?:ao|aw|eo|io|en|in|e)|দ(?:াও|িও|েন|িন|ে))'
const MORE = '(?:[\\s.!।]*|\\s*[,:;।.!–-]+\\s*(?<more>[^\\s?][^?]*))$'

/** "… janiye ekta notice dao", "… লিখে নোটিশ পাঠাও" */
const TOLD_THEN_NOTICE = writtenSo(
  `^${WHOM}?(?<told>[^?]{3,}?)${IT} (?:jani(?:y?e|ya)|bole|likhe|জানিয়ে|জানায়ে|বলে|লিখে) (?:${ALL} )?(?:(?:ekta|akta|একটা|একটি) )?(?:notice|নোটিশ)(?: ?ta| ?টা)? `,
  `(?:${GIVE}|l[ie]kh\\w*|bana[on]|patha[on]|(?:pathiye|likhe|baniye) ${GIVE}|ল[েি]খ[োেুন]*|বানা[ওন]|পাঠা[ওন]|(?:পাঠিয়ে|লিখে|বানিয়ে) ${GIVE})(?: ${ALL})?${MORE}`,
)
/** "সবাইকে নববর্ষের শুভেচ্ছা জানাও" */
const TOLD_TO_ALL = writtenSo(
  `^${WHOM}(?<told>[^?,;।]{3,}?)${IT} (?:jana[on]|jani(?:y?e|ya) ${GIVE}|জানা[ওন]|জানিয়ে ${GIVE})${MORE}`,
)
const GREETS = writtenSo('(?:sh?ubh\\w+|dhonn?obad|thanks|o[bv]hinondon|শুভেচ্ছা|ধন্যবাদ|অভিনন্দন)$')
/** "Meeting er kotha janiye notice dao": what they are to read of it isn't said. */
const ONLY_ABOUT = writtenSo(
  '^(.{2,}?)(?: ?(?:er|এর)|(?<=i)r|ের|র)? (?:kotha|bishoy|bapar|কথা|বিষয়|ব্যাপার)(?:ta|ti|টা|টি)?$',
)
/** "Sobaike eta janao" */
const ONLY_POINTS = writtenSo('^(?:eta|ota|seta|sheta|oita|eita|এটা|ওটা|সেটা)$|(?:^| )(?:notice|নোটিশ)(?: |$)')
