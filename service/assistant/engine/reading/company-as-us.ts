const COMPANY = '(?:(?:the|our|this|my) )?(?:company|factory)'
const DOES = 'spen[dt]|spending|ow(?:e|ing)|earn(?:ed|ing)?|ma[dk]e|making|buy(?:ing)?|bought|borrow(?:ed)?'
/** "How much did the company spend on gas?"; what it owes "me" stands so in what people ask for themselves */
const AS_SUBJECT = new RegExp(
  `\\b(do(?:es)?|did|has|have|is|are) ${COMPANY} ((?:still |ever |already |now )?(?:${DOES})\\b(?! (?:me|my|any of my)\\b))( its\\b)?`,
  'gi',
)
const WITH_US: Record<string, string> = { does: 'do', has: 'have', is: 'are' }
/** "How much does Meghna owe the company?" */
const AS_OBJECT = new RegExp(`\\b(owe[sd]?) ${COMPANY}\\b`, 'gi')

/** "Company gas e koto khoroch korse", "আমাদের কোম্পানি গ্যাসে কত খরচ করেছে" */
const IN_BANGLA = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?:amader|আমাদের) )?(?:company|factory|কোম্পানি|ফ্যাক্টরি|কারখানা)(?= (?:\\S+ ){0,6}(?:khoroch|খরচ) (?:kor|কর))'.normalize(
    'NFKC',
  ),
  'giu',
)

/** What the company spends, earns or owes is asked for as what “we” do: else its name passes for what it was spent on. */
export const withCompanyAsUs = (text: string) =>
  text
    .replace(
      AS_SUBJECT,
      (_, verb: string, does: string, its?: string) =>
        `${WITH_US[verb.toLowerCase()] ?? verb} we ${does}${its ? ' our' : ''}`,
    )
    .replace(AS_OBJECT, '$1 us')
    .replace(IN_BANGLA, 'amra')
