import { writtenSo } from '../../assistant'

/**
 * What a meeting is for, where nobody says “about”: "…, go through the stuck leads", "… to plan the fair", "…: new price list", "atke thaka
 * lead gula dekhte".
 */
export function whatToMeetFor(text: string) {
  const talked = MEETS.test(text) && TALKED_OVER.exec(text)?.[1]
  if (talked) return talked
  if (!MEETS.test(text) || ABOUT.test(text)) return undefined
  return PURPOSES.map(form => form.exec(text)?.groups?.what).find(Boolean)
}

/** As it stands behind the time: “to plan the fair”, “about new price list” */
export const forWhat = (matter: string) =>
  /^(?:to|so) \p{L}/iu.test(matter)
    ? ` ${matter}`
    : DOES.test(matter)
      ? ` to ${matter}`
      : TO_DO_IN_BANGLA.test(matter)
        ? `, ${matter}`
        : ` about ${matter}`

/** "… in the canteen", "at the Uttara office" */
export const whereToMeet = (text: string) => (MEETS.test(text) ? PLACE.exec(text)?.[0] : undefined)
const PLACE =
  /(?<=\s)(?:in|at) (?:the|my|your|our) (?:\p{L}+ ){0,2}?(?:canteen|office|rooms?|gate|floor|showroom|store|factory|workshop|lobby|reception|roof)(?: \d+)?(?!\p{L})/iu

const MEETS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:meet(?:ing)?|call|sit|together|calend[ae]r|session|min(?:ute)?s?|hour|boshbo|boshte|মিটিং|বসবো?|বসতে)(?![\\p{L}\\p{M}])',
)
const ABOUT = writtenSo('(?<![\\p{L}\\p{M}])(?:about|regarding|re|niye|নিয়ে)(?![\\p{L}\\p{M}])')

/** "…, sixth floor niye kotha bolbo" */
const TALKED_OVER = writtenSo(
  '[,;।] ([^,;।?]{3,80}?) (?:niye|নিয়ে)(?: (?:(?:ektu|একটু) )?(?:kotha|alap|alochona|কথা|আলাপ|আলোচনা) [\\p{L}\\p{M}]+)?[\\s.!।]*$',
)

const VERB =
  '(?:go (?:through|thru|over)|look (?:at|into|through)|talk (?:about|over|through)|work (?:on|out)|plan|discuss|review|check|sort(?: out)?|prepare|prep|finish|fix|agree|decide|settle|finali[sz]e|clear|close|compare|set|see|solve|walk through|catch up on|get ready for)'
const DOES = writtenSo(`^${VERB}(?!\\p{L})`)
const TO_DO_IN_BANGLA = writtenSo(
  '(?:(?<!\\p{L})(?:kor|dekh|bol|di|ni|bujh|likh|bana|sh?ara|milai?|jan|rakh|an|shesh kor)te|তে)$',
)
/** Right behind a time, whatever is to be done is what it is for. */
const ANY_VERB =
  '(?!(?:meet|see|sit|speak|talk|call|ask|tell|come|be|the|my|our|his|her)(?!\\p{L}))\\p{L}{3,}'
/** When it is may stand behind it as well. */
const WHEN =
  '(?:(?:,? (?:on |this |next )?(?:today|tomorrow|tmrw?|\\p{L}{3,6}day)|,? at \\d[\\d:.]*(?: ?[ap]m)?|,? \\d[\\d:.]* ?[ap]m|,? for (?:half an hour|an hour|\\d+ ?\\p{L}+))*)'
const PURPOSES = [
  `(?:,|;| [–-]) (?:(?:we|i) (?:need|have|want) to |to |let['’]?s )?(?<what>${VERB} [^,;.?]{3,80}?)${WHEN}(?=[,;.]|\\s*$)`,
  `(?<=\\S \\S.*) (?<what>(?:to|so (?:that )?we can) ${VERB} [^,;.?]{3,80}?)${WHEN}(?=[,;.]|\\s*$)`,
  `(?<=(?:day|tomorrow|tmrw?|[ap]m|\\d) )(?<what>to ${ANY_VERB} [^,;.?]{3,80}?)${WHEN}(?=[,;.]|\\s*$)`,
  ': (?<what>\\p{L}[^,;.?:]{3,80}?)\\s*$',
  `(?:d(?:ao|en|in)|rakh(?:o|en|un)|kor(?:o|en|un)|ch?ai|hobe|lagbe|দাও|দেন|দিন|রাখ(?:ো|েন|ুন)|কর(?:ো|েন|ুন)|চাই|হবে),? (?<what>[^,;.?:]{6,80}(?:te|তে))[\\s.!।]*$`,
  // "…, sixth floor cable": no time, length or order stands last
  ',\\s*(?<what>(?!(?:for|at|on|in|with|please|pls|and|put|half|an|ok)(?!\\p{L})|[^,]*(?:day|tomorrow|tmrw|hour|min(?:ute)?s?)(?!\\p{L}))\\p{L}[^,;.?:]{4,60}?)[\\s.!।]*$',
].map(form => writtenSo(form))
