/**
 * "The meeting is moved to 4, and tell them to bring the list", "… and ask if the floor is clean": what the same people are told or asked
 * next. Nobody who reads “tell them” knows whom.
 */
export function toldOn(said: string) {
  const { it, asked } = (ASKED_ON_IN_BANGLA.exec(said) ?? ASKED_LAST_IN_BANGLA.exec(said))?.groups ?? {}
  if (it && asked) return { first: it, isAsked: true, isToThem: false, what: asked }
  const {
    first = '',
    them,
    those = them,
    not,
    to,
    asks,
    what = '',
  } = TOLD_ON.exec(said.replace(ASKED_TO, 'tell '))?.groups ?? {}
  // "Go to the store and ask if it came", "call the buyers and tell them to pay" are for them to do
  const isTheirs = !(STATES.test(first) || IS_NO_ORDER.test(first)) || HAS_TO_DO.test(first)
  if (!first || (isTheirs && (!those || OTHERS.test(first)))) return undefined
  return {
    first,
    isAsked: Boolean(asks),
    isToThem: Boolean(those),
    what: to ? `please ${not ? 'don’t ' : ''}${what}` : what,
  }
}

const ASKED_TO = /(?<!\p{L})ask (?=them (?:not )?to )/iu
const TOLD_ON =
  /^(?<first>.+?)(?:\s*[,.;]\s*(?:(?:and|also|then|please)\s+)*|\s+(?:(?:and|also|then|please)\s+)+)(?:(?:tell|remind)\s+(?<them>them)\s+(?:that\s+|(?<not>not\s+)?(?<to>to)\s+)?|(?<asks>ask)\s+(?<those>them\s+)?(?=(?:if|whether|when|where|why|how|what|which|who)\s))(?<what>\S.*)$/isu
/** "2 ta sui nai ar jiggesh koro ki korbo", "line 3 bondho …": nobody goes there to ask. */
const HAPPENED =
  '^(?<it>.*(?:(?<!\\p{L})(?:nai|nei|a[cs]h?e|bondho|n[ao]sh?to)|[a-z](?:s|c|ch|sc)h?e|নাই|নেই|ছে|বন্ধ|নষ্ট))'
const TO_ASK = '(?:jig+[ea]sh?a?|জিজ্ঞ(?:েস|াসা)) (?:kor|কর)(?:o|en|un|ো|েন|ুন)'
const ASKED_ON_IN_BANGLA = new RegExp(
  `${HAPPENED}(?:[,;.।]|[,;।]? (?:ar|ebong|আর|এবং)) ${TO_ASK} (?<asked>\\S.*)$`.normalize('NFKC'),
  'isu',
)
/** "Taka diyeche, baki ta koi jiggesh koro" */
const ASKED_LAST_IN_BANGLA = new RegExp(
  `${HAPPENED}[,;।] (?:(?:ar|ebong|আর|এবং) )?(?<asked>[^,;।]+) ${TO_ASK}[\\s.!।]*$`.normalize('NFKC'),
  'isu',
)
const OTHERS = /(?<!\p{L})(?:\p{L}{3,}s|people|team|line|staff|every(?:one|body)|they|them)(?!\p{L})/iu
/** “Ask” can't go on with any of these, as it would with “we go there”. */
const STATES =
  /^(?:that )?(?:i|we|s?he|they|it) (?!to )\p{L}|(?<!\p{L})(?:is|are|am|was|were|will be|has|have|had|starts?|comes?|wants?|needs?|came|got|went|left|sent|paid|lost|won|sold|took|gave|said|\p{L}{2,}ed|\p{L}+['’](?:s|m|re|ve))(?!\p{L})/iu
/** "The belt costs 12,000", "good morning": nobody is told to do anything in such words. */
const IS_NO_ORDER =
  /^(?:that )?(?:the|an?|my|our|his|her|their|your|this|that|these|those|there|no|all|some|good|happy|hi|hello|hey|thanks?|sorry|welcome|well done|congrat\p{L}*)(?!\p{L})/iu
const HAS_TO_DO =
  /(?<!\p{L})(?:to (?!(?:the|an?|my|our|his|her|their|your|this|me|you|us|him|them|it|to(?:day|morrow|night)|\p{L}+day)(?!\p{L}))\p{L}|(?:can|could|will|would|should|must|shall|may|might|please|let['’]?s)(?!\p{L}| be )|\p{L}+['’]ll(?!\p{L}| be ))/iu
