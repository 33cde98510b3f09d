/**
 * Recognizes people who say they forgot to punch and ask what to do about it, in English, Bangla
 * or Bangla in Latin letters. The pattern sources are normalized with NFKC and compiled once;
 * forgotWhatNow needs three of them to match together, then takes a day and a direction from the
 * same text where they are named.
 */
const WORD = '(?![\\p{L}\\p{M}])'

const PUNCH =
  '(?<![\\p{L}\\p{M}])(?:cards?|punch|swipe|finger|thumb|hajira|attendance|(?:check|clock)(?:ing)?[- ]?(?:in|out)|কার্ড|পাঞ্চ|ফিঙ্গার|হাজিরা|চেক[- ]?(?:ইন|আউট))'
const FORGOT = `(?:^|i |i have |i've )(?:forgot|forgotten|missed)${WORD}|(?:bh|v)ul(?:e|ey)? ?g(?:e|iye|iy?a)?(?:chh?i|si)${WORD}|ভুল(?:ে|া)? ?(?:গেছি|গেসি|গিয়েছি|গেছিলাম)${WORD}`
const WHAT_NOW = `(?:what (?:do|should|can|must|shall) i do|(?:ki|কি|কী) (?:kor(?:bo|mu|te hobe|a lagbe)|করবো?|করতে হবে|করা লাগবে))(?: now| about it| ekhon| এখন)?[^\\p{L}\\p{N}]*$`

const DAY =
  '(?<![\\p{L}\\p{M}])(?:today|yesterday|this morning|last night|(?:on )?(?:sun|mon|tues|wednes|thurs|fri|satur)day|aa?j(?:ke)?|(?:goto ?)?kal(?:ke)?|\\p{L}{3,}bar|আজ(?:কে)?|(?:গত ?)?কাল(?:কে)?|[\\p{L}\\p{M}]{2,}বার)(?![\\p{L}\\p{M}])'

const [OF_PUNCH, OF_ONESELF, ASKS, NAMED] = [PUNCH, FORGOT, WHAT_NOW, DAY].map(
  form => new RegExp(form.normalize('NFKC'), 'iu'),
) as [RegExp, RegExp, RegExp, RegExp]

/** "Gate e card marte bhule gechi ajke, ekhon ki korbo?": whoever asks that wants it put right, and not to hear how. */
export function forgotWhatNow(text: string): { day?: string; which?: string } | undefined {
  if (![OF_PUNCH, OF_ONESELF, ASKS].every(said => said.test(text))) return undefined
  const [day] = NAMED.exec(text) ?? []
  // OUT is tried first, so a text with both words gives “check out”.
  const which = OUT.test(text) ? 'check out' : IN.test(text) && 'check in'
  return { ...(day && { day }), ...(which && { which }) }
}

const [IN, OUT] = [
  /(?<![\p{L}\p{M}])(?:in|ইন)(?![\p{L}\p{M}])/iu,
  /(?<![\p{L}\p{M}])(?:out|আউট)(?![\p{L}\p{M}])/iu,
]
