import { asks, counts, type Word } from '../reading/read-words'

/**
 * Whether a word that is also somebody's name stands where a name does: Baki is left out of "amar koto chuti baki", and meant by "baki er
 * phone", "is baki in?" and "tell Baki …". `hasCase` says that it has the ending of a case already, as in "bakir", and `isEnglish` that it
 * is no Bangla word, so that "is bill paid" says nothing of Bill.
 */
export function standsAsName(
  text: string,
  words: Word[],
  place: number,
  { hasCase, isEnglish }: { hasCase: boolean; isEnglish: boolean },
) {
  const word = words[place] as Word
  const [before, next, second] = [words[place - 1], words[place + 1], words[place + 2]]
  const rest = words.slice(place + 1)
  // "koto din", "2 din er", "eid er din", "the bill's date"
  const [, just = ''] =
    /([\p{L}\p{M}\p{N}]+)\s+$/u.exec(text.slice(Math.max(0, word.at - NEAR), word.at)) ?? []
  if (BELONGS.test(just.toLowerCase()) || (before && (asks(before) || counts(before)))) return false
  if (word.at > 0 && isCapital(text, word) && words.some(one => one !== word && isSmall(text, one)))
    return true
  if (/^['’]s\b/.test(text.slice(word.end))) return true
  if (hasCase || OF.test(next?.typed ?? '')) return !OF_A_DAY.test((hasCase ? next : second)?.typed ?? '')
  // "baki ke ke ashbe" asks who the rest are
  if (TO_WHOM.test(next?.typed ?? '')) return !TO_WHOM.test(second?.typed ?? '')
  // in Bangla letters, cases are a part of the word: "দিনকে বলো", "বাকির ফোন নম্বর"
  if (IN_BANGLA.test(word.typed))
    return /কে$/.test(word.typed) || (/র$/.test(word.typed) && THEIRS.test(next?.typed ?? ''))
  if (isEnglish) return false
  if (before && LEADS_TO_NAME.test(before.typed)) return true
  // "din ki ajke aschilo", but not "baki ki ache"
  return (
    !before && BEHIND_NAME.test(next?.typed ?? '') && rest.some(({ typed }) => DONE_BY_PEOPLE.test(typed))
  )
}

/** Letters before a word that tell what it belongs to */
const NEAR = 40

const isCapital = (text: string, { at }: Word) => /^\p{Lu}\p{Ll}/u.test(text.slice(at, at + 4))
const isSmall = (text: string, { at }: Word) => /^\p{Ll}/u.test(text.slice(at, at + 2))

/** Which day, or whose rest, it is */
const BELONGS =
  /^(?:[\d০-৯]+|ek|dui|tin|char|pach|panch|choy|sat|aat|noy|dosh|oi|sei|ei|je|prot\w+|sh?ob|sh?ara|gota|kichu|onek|koyek|half|the|an?|this|that|these|my|our|each|every|last|next|all|some|one|(?!(?:for|after|under|over)$)\w{2,}r|er|r)$/
const OF = /^(?:er|r)$/
const TO_WHOM = /^(?:ke|re|কে|রে)$/
const IN_BANGLA = /^[\u0980-\u09ff]/
const THEIRS = /^(?:ফোন|মোবাইল|নম্বর|নাম্বার|ইমেইল|বেতন|ছুটি|ম্যানেজার|বস|জন্মদিন|ঠিকানা)/
/** "Rat er shift", "din er hishab" */
const OF_A_DAY =
  /^(?:shifts?|duty|bela|alo|production|output|target|sales?|order|rate|h?ish?ab|khoroch|khabar|moddhe|por|age|sh?esh\w*|sh?uru\w*)$/
const LEADS_TO_NAME =
  /^(?:tell|ask|message|msg|text|inform|notify|remind|let|give|assign|thank|congratulate|call|invite|is|was|does|did|has|will|can|should|to|for|with|from|about|by|of|under|and)$/
const BEHIND_NAME =
  /^(?:ki|kobe|kothay|koi|keno|kokhon|koytay|aa?j(?:ke)?|kal(?:ke)?|gotokal|ekhon|is|was|has|will|late|absent|came|left|joined|chh?utite|office)$/
const DONE_BY_PEOPLE =
  /^(?:a+sh?[aeiou]?\w*|e+sh?e\w*|ais\w*|join\w*|dhuk\w*|thak\w*|gese|gelo|giyeche|jabe|kaj|kothay|koi|late|absent|here|in|off|away|sick|leave|working|coming|came|left|chh?uti(?:te)?|office)$/
