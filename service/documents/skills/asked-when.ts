/** "Which letters did Moriom get?", "when did she ask?": for the letter, as others ask for leave */
export function askedWhen(text: string, { who }: Record<string, unknown>) {
  return WHEN_ASKED.test(text) ? { skill: 'letters_asked', values: who ? { who } : {} } : undefined
}

const WHEN_ASKED = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    'when did (?:s?he|they|\\p{L}+) (?:ask|apply|request)(?: (?:for )?(?:it|that|this))?',
    '(?:(?:eta|ota|এটা|ওটা) )?(?:kobe|kokhon|কবে|কখন) (?:(?:eta|ota|এটা|ওটা) )?(?:cha?i?[sc]h?e|cheyech?h?e|চাইছে|চাইসে|চেয়েছে|(?:apply|request|abedon|আবেদন) (?:kor|কর)[\\p{L}\\p{M}]+)(?:n|ন)?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)
