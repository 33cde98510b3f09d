import { COUNT, PART_OF_DAY } from './days-off'
import { isIll, withoutToday } from './reasons'

/**
 * "Pet betha, ar kaj korte partesi na, chuti lagbe", "কাল জ্বরের জন্য আসতে পারব না, একদিনের ছুটি দেন": whoever is ill and wants
 * leave says so in a clause of its own, whatever else they tell.
 */
export function illAndOff(text: string) {
  const clauses = text
    .split(/[,;.।!\n]+/)
    .map(clause => clause.trim())
    .filter(Boolean)
  const wish = clauses.find(clause =>
    WANTS_LEAVE.test(clause.replace(DAY, '').replace(PART_OF_DAY, '').replace(/\s+/g, ' ').trim()),
  )
  const ill = clauses.find(clause => clause !== wish && isIll(withoutToday(clause)))
  if (!wish || !ill || text.includes('?')) return undefined
  const [day = 'today', ...others] =
    [wish, ...clauses.filter(clause => ![wish, ill].includes(clause)), ill]
      .map(clause => (clause !== wish && ILL_SINCE.test(clause) ? [] : (clause.match(DAY) ?? [])))
      .find(({ length }) => length) ?? []
  const [, count] = SO_MANY.exec(wish) ?? []
  // several days are read as a whole, or asked for
  if (others.length || (!count && FROM_OR_UNTIL.test(wish))) return undefined
  const [whole = day] = FROM_FOR.exec(wish) ?? []
  // “আজ বিকালে ছুটি দাও”, “I'm going home after lunch, I need leave”
  const [part] = [wish, ...clauses.filter(clause => GOES_HOME.test(clause))].flatMap(
    clause => PART_OF_DAY.exec(clause)?.[0] ?? [],
  )
  const said = withoutToday(ill).replace(/ (?:and|so|tai|তাই) .*/iu, '')
  return {
    kind: 'sick',
    when: whole.trim().replace(/(?: ?ke|কে)$/iu, ''),
    reason: FOR_THAT.exec(said)?.[0] ?? said,
    ...(count && { count: `${count} din` }),
    ...(part && { part }),
  }
}

const DAY = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?:aa?j|ka?l|porshu)(?: ?ke)?|(?:আজ|কাল|পরশু)(?:কে)?|today|tomorrow|(?:on )?(?:sun|mon|tues|wednes|thurs|fri|satur)day|\\p{L}{3,}bar|[\\p{L}\\p{M}]{2,}বার)(?![\\p{L}\\p{M}])\\s*'.normalize(
    'NFKC',
  ),
  'giu',
)

const FROM_OR_UNTIL = /(?<![\p{L}\p{M}])(?:theke|porjonto|থেকে|পর্যন্ত|from|since|until|till)(?![\p{L}\p{M}])/iu
/** "Kal theke jor" */
const ILL_SINCE = /(?<![\p{L}\p{M}])(?:theke|dhore|থেকে|ধরে|since)(?![\p{L}\p{M}])/iu
const FOR_THAT = /^.{2,40}? (?:jonno|জন্য)(?![\p{L}\p{M}])/iu

const GOES_HOME = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?:(?:bas[ah]|bar[iy]|বাস|বাড়ি)[\\p{L}\\p{M}]* )?(?:(?:chole|চলে) )?(?:ja(?:b|chh?|ite|te)|যাব|যাচ্ছ|যাইত|যেতে)|(?:go(?:ing)?|leav(?:e|ing)) (?:back )?(?:home|early|after|at))'.normalize(
    'NFKC',
  ),
  'iu',
)

const SO_MANY = new RegExp(`(?<![\\p{L}\\p{M}\\p{N}])(${COUNT}) ?(?:days?|din|দিন)`.normalize('NFKC'), 'iu')

/** "Kal theke 3 din" */
const FROM_FOR = new RegExp(`${DAY.source}(?:theke|থেকে) ${SO_MANY.source}`.normalize('NFKC'), 'iu')

const WANTS_LEAVE = new RegExp(
  `^(?:(?:tai|so|and|please|pls|plz|sir|apa|amar|amake|ami|তাই|প্লিজ|স্যার|আপা|আমার|আমাকে|আমি) )*(?:${[
    `(?:(?:theke|থেকে) )?(?:${COUNT} ?(?:din|দিন)(?:er|ের)? )?(?:(?:ekta|ektu|একটা|একটু) )?(?:ch?h?uti|ছুটি)(?: ?ta|টা)? (?:chai|lagbe|dorkar|den|din|diben|dao|dite hobe|ni[bt]o|nite chai|চাই|লাগবে|দরকার|দেন|দিন|দিবেন|দেবেন|দাও|দিতে হবে|নিব|নেব|নিতে চাই)`,
    `(?:i )?(?:need|want|would like|give me|grant me|approve)(?: (?:to take|an?|my|this|some|sick|of|days?|${COUNT}))* (?:leave|off)(?: (?:for|on|from))?`,
  ].join('|')})(?: (?:please|pls|plz|sir|apa|প্লিজ|স্যার|আপা))*\\s*$`.normalize('NFKC'),
  'iu',
)
