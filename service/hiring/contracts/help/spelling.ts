/*
 * Plans corrections that need no grasp of the sentence: first words from two fixed lists, then
 * slips that patterns find. A word is looked up once however often it stands in the text, and one
 * change covers its free places. As the plan passes over words already taken, a slip that overlaps
 * a corrected word is left out.
 */
import { lowerFirstAlways, upperFirst } from '../../../../model/words'
import type { Plan } from './plan'

/** What rules can tell of spelling: words that are never right, and slips of typing. */
export function planSpelling(plan: Plan) {
  const found = new Set(plan.lines.flatMap(({ text }) => text.match(/\p{L}+/gu) ?? []))
  for (const word of found) {
    // Only the first letter is made small for the lookup, and a capital is put back below:
    // "Recieve" becomes "Receive". American spellings are looked up as they stand, so "labor" is
    // changed and "Labor" is not.
    const right = MISSPELT.get(lowerFirstAlways(word))
    // a name may be spelt as it likes
    const put = right ?? AMERICAN.get(word)
    if (put)
      plan.replace(plan.find(word), right && /^\p{Lu}/u.test(word) ? upperFirst(put) : put, spelling(right))
  }
  for (const { slip, put, ...said } of SLIPS) {
    const places = plan.lines.flatMap(line =>
      [...line.text.matchAll(slip)].map(({ 0: found, index }) => ({
        line,
        from: index,
        to: index + found.length,
      })),
    )
    plan.replace(places, put, { action: 'spelling', on: true, ...said })
  }
}

/**
 * Gets the right word where the list of misspellings had one, and nothing for an American
 * spelling.
 */
const spelling = (isMisspelt?: string) => ({
  ...{ action: 'spelling' as const, on: true },
  ...(isMisspelt
    ? { label: 'Misspelt word', why: 'A slip of typing.' }
    : { label: 'British English', why: 'As the rest of the letter is spelt.' }),
})

/**
 * Neighbours are only looked at, not matched, so a change of blanks leaves the words beside them
 * free for other changes. A doubled word must stand clear of hyphens too, which spares "in
 * in-house".
 */
const SLIPS = [
  {
    slip: /(?<=\S) {2,}(?=\S)/g,
    put: ' ',
    label: 'One blank is enough',
    why: 'Two or more stood between words.',
  },
  { slip: /(?<=\p{L}) +,(?= )/gu, put: ',', label: 'No blank before a comma', why: 'A slip of typing.' },
  ...['the', 'to', 'of', 'and', 'a', 'in', 'by', 'for'].map(word => ({
    slip: new RegExp(`(?<![\\p{L}\\p{N}-])${word} ${word}(?![\\p{L}\\p{N}-])`, 'gu'),
    ...{ put: word, label: 'Said twice', why: 'The same word stood there two times.' },
  })),
]

/**
 * Blanks part the pairs, so neither side can hold one. Without the trim, the line breaks at both
 * ends would add an empty word.
 */
const pairs = (text: string) =>
  new Map(
    text
      .trim()
      .split(/\s+/)
      .map(pair => pair.split(':') as [string, string]),
  )

/**
 * Keys start with a small letter, as the lookup does. Each form needs its own pair: "benifit"
 * doesn't cover "benifits".
 */
const MISSPELT = pairs(`
accomodation:accommodation adress:address aggreement:agreement agrement:agreement agreemnt:agreement
allowence:allowance allownce:allowance appoinment:appointment appointmnet:appointment becuase:because
begining:beginning benifit:benefit benifits:benefits calender:calendar commitee:committee comittee:committee
commision:commission confidencial:confidential confidentialy:confidentially definately:definitely
desgination:designation employmnet:employment enviroment:environment existance:existence goverment:government
holliday:holiday immediatly:immediately maintainance:maintenance neccessary:necessary necesary:necessary
occured:occurred probabtion:probation recieve:receive recieved:received refered:referred
responsability:responsibility responsibilty:responsibility resposible:responsible salery:salary sallary:salary
seperate:separate seperately:separately succesful:successful successfull:successful terminaton:termination
termintaion:termination thier:their transfered:transferred untill:until writen:written writting:writing
`)

const AMERICAN = pairs(`
behavior:behaviour behaviors:behaviours canceled:cancelled color:colour colors:colours defense:defence
enrollment:enrolment favor:favour favorable:favourable fulfill:fulfil fulfillment:fulfilment honor:honour
installment:instalment installments:instalments labor:labour neighbor:neighbour traveling:travelling
`)
