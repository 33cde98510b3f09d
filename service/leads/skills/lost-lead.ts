const LEAD = '(?<lead>[^,:]{2,60}?)'

const ELSEWHERE =
  '(?:some(?:one|body|where) else|elsewhere|another (?:company|supplier|factory|seller|shop|place)|(?:a|the) competitor)'
const ELSEWHERE_IN_BANGLA =
  '(?:onn?o|অন্য) ?(?:jayga|company|factory|dokan|karo|lok|জায়গা|কোম্পানি|ফ্যাক্টরি|দোকান|কারো|লোক)(?: ?(?:r|er|র|ের))?(?: (?:kach?h?e?|কাছ))? (?:theke|থেকে) (?:kin|ni|কিন|নি)[\\p{L}\\p{M}]+(?: (?:fel|ফেল|n|ন)[\\p{L}\\p{M}]+)?'

/** "Mark Golam Mostafa as lost, price too high", "golam mostafa ke lost kore dao"; a card or a phone that somebody lost is no lead */
const LOST = [
  `^(?:please )?(?:mark|set|move|put|close|change) (?:the lead )?(?!(?:the|an?|my|our|his|her|their|this|that|it)\\b)(?!.*\\b(?:my|card|phone|laptop|sim|keys?)\\b)${LEAD} (?:as|to) (?:lost|(?<refusal>(?:not|un) ?interested))(?!\\p{L})(?<rest>[^?]*)$`,
  `^(?!.*(?:card|phone|কার্ড|ফোন))${LEAD} ?(?:ke|কে) (?:lost|লস্ট) (?:(?:e|hisebe|হিসেবে) )?(?:mark |মার্ক )?(?:kor|de?i?|da|কর|দ)[\\p{L}\\p{M}]*(?<rest>[^?]*)$`,
  `^${LEAD} (?:(?:bol[a-z]+|janai[a-z]+|বল[\\p{L}\\p{M}]+) )?(?<refusal>(?:ar |আর )?(?:kinbe|n[ei]be|lagbe|agrohi|interested|raji|কিনবে|ন[িে]বে|লাগবে|আগ্রহী|রাজি)n? (?:na|no[iy]|না|নয়|নন))[\\s,.;:।–-]+(?:(?:(?:or |ওর )?(?:lead|লিড) ?(?:ta|টা)?|eta|ota|এটা|ওটা) (?:bondho|বন্ধ)|(?:(?:or |ওর )?(?:lead|লিড) ?(?:ta|টা)? )?(?:close|lost|ক্লোজ|লস্ট)) (?:(?:kore|করে) )?(?:kor|d|কর|দ)[\\p{L}\\p{M}]+[\\s.!।]*$`,
  // "Little Star bought from someone else", "close Little Star, too expensive for them"
  `^(?:the lead )?(?!(?:i|we|you|s?he|they|who|which|did|has|tell|ask|the|our)\\b)${LEAD} (?:has |have |already )*(?<refusal>(?:bought|ordered|went|buys?) (?:it |them |already )*(?:from |with |to )?${ELSEWHERE})[\\s.!]*$`,
  `^(?!(?:ami|amra|apni|ke|আমি|আমরা|আপনি|কে)(?![\\p{L}\\p{M}]))${LEAD} (?<refusal>${ELSEWHERE_IN_BANGLA})[\\s.!।]*$`,
  `^(?:please )?close (?:the lead )?(?!(?:the|an?|my|our|it|this|that|task|item)\\b)${LEAD}(?<rest>[,;:–-] ?(?=[^?]*(?:${ELSEWHERE}|expensive|price|not interested|no need|said no))[^?]*)$`,
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

const WHY = /^(?:\s*[,.:;–-]\s*|\s+because\s+)(?<reason>.*[\p{L}\p{N}].*?)[\s.!।]*$/isu

/** A lead closes with the call in which they said why. */
export function lostLeadIn(text: string): { lead: string; reason?: string } | undefined {
  const { lead, refusal, rest = '' } = LOST.map(said => said.exec(text)?.groups).find(Boolean) ?? {}
  const reason = WHY.exec(rest)?.groups?.reason ?? refusal
  return lead ? { lead, ...(reason && { reason }) } : undefined
}
