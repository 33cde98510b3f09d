import { writtenSo } from '../../assistant'

/** "I've read the visitor rules", "salary increment er kagoj ta pore felsi, confirm kore dao", "have I read the leave policy?" */
export function saidRead(text: string) {
  const { what, asked } = SAID_READ.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
  return what ? { what, isAsked: Boolean(asked) || ASKS.test(text) } : undefined
}

/** "Ok porechi", "পড়েছি, সই করে দাও": what it was stands before, or nowhere */
export const saidReadIt = (text: string) => SAID_READ_IT.test(text)

/** "I agree with them", "ami raji", said of what they were just shown */
export const saidAgreed = (text: string) => AGREED.test(text)

const GREETS = '(?:(?:ok(?:ay)?|yes|yeah|ji|hae|done|thik ache|হ্যাঁ|জি|ঠিক আছে|আচ্ছা)[\\s,]+)*'
const READ_IN_BANGLA = [
  '(?:por(?:ech?h?i|si|ch?h?i|lam)|pore (?:(?:fel|ni)(?:ech?h?i|ch?h?i|si|lam)|fellam|niyech?h?i)|por[ae] (?:sh?esh?|hoi?y?e?(?:se|che|chhe)|hoye (?:gese|gech?h?e))',
  '|পড়(?:েছি|ছি|লাম)|পড়ে (?:ফেল|নি)(?:েছি|ছি|য়েছি|লাম)|পড়া (?:শেষ|হয়েছে|হইছে|হয়ে গেছে))',
].join('')
const CONFIRM_IT =
  '(?:[,.;।]? (?:and |so |then |now |please |pls |can you |ekhon |এখন |তাহলে )*(?:(?:mark|confirm|tick|sign|acknowledge)(?: (?:it|that|this|me))?|sh?oi|মার্ক|কনফার্ম|সাইন|সই)(?: [\\p{L}\\p{M}]+){0,4})?'
const END = '[^\\p{L}\\p{M}\\p{N}]*$'

const SAID_READ = [
  `^${GREETS}(?:(?<asked>(?:have|did) i)|i(?:['’]?ve| have)?)(?: (?:already|just|now))* (?:read|seen|gone through|finished reading|confirm(?:ed)?|acknowledged?)(?: (?:and|&) (?:agreed?|confirm(?:ed)?|understood)(?: to| with)?)? (?:the |my |that )?(?<what>[^,.;?]{3,60}?)(?: (?:yet|already|now))*${CONFIRM_IT}${END}`,
  `^${GREETS}(?:(?:ami|আমি) (?:(?:ki|কি) )?)?(?<what>[^,.;?]{3,60}?)(?: ?(?:ta|টা|টি))?(?: (?:ki|কি))?(?: (?:ami|আমি|amar|আমার))?(?: (?:ki|কি))? (?:${READ_IN_BANGLA}|(?:pore |পড়ে )?(?:confirm|কনফার্ম) (?:kor(?:ech?h?|s|ch?h?)i|কর(?:ে?ছি)))(?: (?:ki|কি))?${CONFIRM_IT}${END}`,
].map(form => writtenSo(form))

const SAID_READ_IT = writtenSo(
  `^${GREETS}(?:(?:i(?:['’]?ve| have)?|ami|আমি) )?(?:[eo]ta |এটা |ওটা )?`,
  `(?:${READ_IN_BANGLA}|read (?:it|that|this))(?: (?:now|already))?${CONFIRM_IT}${END}`,
)

const AGREED = writtenSo(
  `^${GREETS}(?:(?:(?:ami|আমি) )?${READ_IN_BANGLA}[,; ]+)?(?:`,
  "i(?:[’']m)? (?:do )?(?:agree|accept|am fine|fine)(?: (?:to|with))?(?: (?:it|this|that|them|all of it|the (?:new )?rules?))?|agreed",
  '|(?:(?:ami|amar|আমি) )?(?:(?:ete|eta te|eta|এতে|এটাতে|এটা) )?(?:raji(?: achh?i| asi)?|mene nilam|mante raji|রাজি(?: আছি)?|মেনে নিলাম|মানতে রাজি)',
  `)${CONFIRM_IT}${END}`,
)

const ASKS = /(?<![\p{L}\p{M}])(?:ki|কি)(?![\p{L}\p{M}])|\?\s*$/iu
