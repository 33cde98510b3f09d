import { comparable, wordsOf } from './read-words'

const TALK: [words: string, answer: string][] = [
  [
    'thanks thank thx ty tnx dhonnobad ধন্যবাদ thankyou appreciate great nice perfect awesome cool',
    "You're welcome. I'm here when you need more.",
  ],
  [
    'hi hello hey hii salam slm assalamu assalamualaikum alaikum walaikum morning afternoon evening হ্যালো হাই সালাম আসসালামু আলাইকুম',
    'Hello! What can I do for you?',
  ],
  ['bye goodbye night', 'Goodbye, and see you soon.'],
]
const ALONG = new Set(
  'good you so much very a lot ok okay vexo there again all for that this the your help it is was bro bhai vai sir অনেক আপনাকে onek apnake o'.split(
    ' ',
  ),
)
const MOST_WORDS = 8

const HOW_ARE_YOU =
  /^\W*(?:(?:hi|hello|hey)\W+)?(?:how (?:are|r) (?:you|u)|what'?s up|kemon ach\w+|কেমন আছ\p{L}*)/iu

/** What to say to a greeting or to thanks, when there is nothing else in a message. */
export function smallTalk(text: string) {
  const words = wordsOf(comparable(text)).map(({ typed }) => typed)
  if (!words.length || words.length > MOST_WORDS) return undefined
  if (words.length < 6 && HOW_ARE_YOU.test(comparable(text)))
    return 'All is well here. What can I do for you?'
  const known = TALK.map(([list, answer]) => ({ list: new Set(list.normalize('NFKC').split(' ')), answer }))
  const found = known.find(({ list }) => words.some(word => list.has(word)))
  return words.every(word => ALONG.has(word) || known.some(({ list }) => list.has(word)))
    ? found?.answer
    : undefined
}

/** Asks what the assistant is there for. */
export const asksForHelp = (text: string) => HELP.test(comparable(text).trim())

const HELP =
  /^(?:(?:hi|hello|hey|vexo|pls|please)[\s,]+)*(?:(?:i need )?help(?: me)?|what (?:can|do) (?:you|u) do(?: here| for me)?|what can i (?:ask|do)(?: you| u| here)?|how (?:can|do) (?:you|u) help(?: me)?|who are (?:you|u)|(?:tumi |apni )?ki korte par\w+|(?:তুমি |আপনি )?ক[িী] করতে পার\p{L}*)\s*[?.!]*$/iu
