import { comparable, type Word, wordsOf } from '../reading/read-words'

/**
 * What a short text comes to that does nothing but decide anew, drop it or own a mistake, in whatever words: a reason or a message
 * says something else as well, such as "wrong dates on the form". It is `unclear` where such words may also be the answer.
 */
export function secondThought(
  text: string,
): 'approves' | 'lets' | 'drops' | 'mistaken' | 'unclear' | undefined {
  if (ASKS.test(text)) return undefined
  const words = wordsOf(comparable(text)).map(({ typed }) => typed)
  const has = (list: Set<string>) => words.some(word => list.has(word))
  const all = [APPROVES, LETS, DROPS, MISTAKEN, DENIES, MAY_BE_WHY, ALONG]
  if (words.length > MOST_WORDS || !words.every(word => all.some(list => list.has(word)))) return undefined
  const approved = words.findIndex(word => APPROVES.has(word))
  // "don't approve", "approve koro na", but "no, approve"
  if (has(DENIES) || (approved >= 0 && words.slice(approved).some(word => NOT_BEHIND.has(word))))
    return 'unclear'
  if (approved >= 0) return 'approves'
  if (/\bleave (?:it|this|that)(?: then| for now)*[\s.!]*$/i.test(text)) return 'drops'
  const [isMistaken, isDropped] = [MISTAKEN, DROPS].map(has)
  // "his mistake", "wrong day" may well be why
  if ((isMistaken || isDropped) && has(MAY_BE_WHY)) return 'unclear'
  if (isMistaken) return 'mistaken'
  if (isDropped) return 'drops'
  if (!has(LETS)) return undefined
  return /\blet (?:(?:it|this|that) go|\w+ be)\b/i.test(text) ? 'drops' : 'lets'
}

/** "Is my leave approved", "approved?" */
const ASKS =
  /^\s*(?:is|was|are|were|has|have|did|can|may) (?:it|i|my|the|his|her|he|she|that|this)(?!\p{L})|\bapproved\s*\?\s*$/iu

/** "Thanks", "I think", "wait": nobody wants that told as a reason. */
export const isOnlyAlong = (text: string) => wordsOf(comparable(text)).every(isAlong)
export const isAlong = ({ typed }: Pick<Word, 'typed'>) => ALONG.has(typed) || POLITE.has(typed)

const MOST_WORDS = 9

const set = (words: string) => new Set(words.normalize('NFKC').split(/\s+/))

const APPROVES = set('approve approved accept allow grant permit monjur onumodon অ্যাপ্রুভ এপ্রুভ মঞ্জুর অনুমোদন')
/** "Let him go", "accha dao", "যেতে দাও" */
const LETS = set('let go give dao daw den din diye dei deo jak jaak jete দাও দেন দিন দিয়ে দেই যাক যেতে')
const DROPS = set(
  'nvm nevermind mind ignore forget cancel drop skip stop undo baad bad thak thaak batil বাদ থাক বাতিল',
)
const MISTAKEN = set('wrong mistake mistaken mistakenly mixup error bhul vul bhule vule ভুল ভুলে')
const DENIES = set("don't dont not")
const NOT_BEHIND = set('na no nai না নাই')
const MAY_BE_WHY = set(
  'he she they his her their tar unar or day off leave request name nam chuti তার উনার ওর ছুটি নাম',
)
const POLITE = set('thanks thank you thx much think guess suppose dhonnobad bhalo ধন্যবাদ ভালো')
const ALONG = set(
  `ok okay k no nope nah na না yes yeah ya oh oops uh um hm hmm ah well so but then just please pls plz sorry actually instead after all
  again now on second thought thoughts better wait tahole taile তাহলে তাইলে never changed i me my we it its it's that thats that's this the a an one ones him
  them is was were have had has did made be by can may fine good alright right about mean meant person man guy
  accha acha achha thik ache ase toh to ta e o oke ore take kintu eta oita ota seta ei oi amar ami bhai vai apa apu sir lagbe dorkar
  manush lok jon hoise hoiche hoyeche hoyse hoyechhe hoye geche gese korsi korchi korechi korlam kore koro korun korben
  আচ্ছা ঠিক আছে তো ও ওকে তাকে এটা ওটা সেটা আমার আমি ভাই আপা স্যার লাগবে দরকার মানুষ লোক জন হয়েছে হইছে হইসে হয়ে গেছে
  করেছি করছি করে করো করুন করেন সরি`,
)
