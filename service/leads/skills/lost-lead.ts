const LEAD = '(?<lead>[^,:]{2,60}?)'

/** "Mark Golam Mostafa as lost, price too high", "golam mostafa ke lost kore dao"; a card or a phone that somebody lost is no lead */
const LOST = [
  `^(?:please )?(?:mark|set|move|put|close|change) (?:the lead )?(?!(?:the|an?|my|our|his|her|their|this|that|it)\\b)(?!.*\\b(?:my|card|phone|laptop|sim|keys?)\\b)${LEAD} (?:as|to) lost(?!\\p{L})(?<rest>[^?]*)$`,
  `^(?!.*(?:card|phone|কার্ড|ফোন))${LEAD} ?(?:ke|কে) (?:lost|লস্ট) (?:(?:e|hisebe|হিসেবে) )?(?:mark |মার্ক )?(?:kor|de?i?|da|কর|দ)[\\p{L}\\p{M}]*(?<rest>[^?]*)$`,
  `^${LEAD} (?<refusal>(?:ar |আর )?(?:kinbe|n[ei]be|agrohi|interested|raji|কিনবে|ন[িে]বে|আগ্রহী|রাজি)n? (?:na|no[iy]|না|নয়|নন))[\\s,.;:।–-]+(?:or |ওর )?(?:lead|লিড) ?(?:ta|টা)? (?:bondho|close|বন্ধ|ক্লোজ) (?:(?:kore|করে) )?(?:kor|d|কর|দ)[\\p{L}\\p{M}]+[\\s.!।]*$`,
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

const WHY = /^(?:\s*[,.:;–-]\s*|\s+because\s+)(?<reason>.*[\p{L}\p{N}].*?)[\s.!।]*$/isu

/** A lead closes with the call in which they said why. */
export function lostLeadIn(text: string): { lead: string; reason?: string } | undefined {
  const { lead, refusal, rest = '' } = LOST.map(said => said.exec(text)?.groups).find(Boolean) ?? {}
  const reason = refusal ?? WHY.exec(rest)?.groups?.reason
  return lead ? { lead, ...(reason && { reason }) } : undefined
}
