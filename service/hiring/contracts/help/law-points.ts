/** What the Labour Act gives somebody at least, and how words read that may stay below it. */
export interface LawPoint {
  id: string
  title: string
  explain: string
  cite: string
  /** figures tell; the others need somebody to read them */
  severity: 'high' | 'review'
  isBelow(sentence: string): boolean
}

const WORDS: Record<string, number> = {
  ...{ one: 1, two: 2, three: 3, four: 4, five: 5, six: 6, seven: 7, eight: 8, nine: 9, ten: 10 },
  ...{ eleven: 11, twelve: 12, fourteen: 14, fifteen: 15, twenty: 20, thirty: 30, sixty: 60, ninety: 90 },
}
const NUMBER = String.raw`(\d{1,3}|${Object.keys(WORDS).join('|')})(?: ?\([^)]*\))?`

const numberOf = (word: string) => WORDS[word.toLowerCase()] ?? Number(word)

/** The figure that a pattern finds, where N stands for one. */
function figure(sentence: string, ...patterns: string[]) {
  for (const pattern of patterns) {
    const found = new RegExp(pattern.replace('N', NUMBER), 'i').exec(sentence)?.[1]
    if (found) return numberOf(found)
  }
  return undefined
}

const isUnder = (least: number, found?: number) => found !== undefined && found < least
const isOver = (most: number, found?: number) => found !== undefined && found > most

/** Hours between two times of a day: of "8 am to 8.30 pm", 12.5. */
function clockHours(sentence: string) {
  const time = String.raw`(\d{1,2})(?:[:.](\d\d))? ?([ap])\.?m\.?`
  const found = new RegExp(String.raw`\b${time} ?(?:to|till|until|-|–) ?${time}`, 'i').exec(sentence)
  if (!found) return undefined
  const [from, to] = [found.slice(1, 4), found.slice(4, 7)].map(
    ([hour, minutes, half]) =>
      (Number(hour) % 12) + Number(minutes ?? 0) / 60 + (half?.toLowerCase() === 'p' ? 12 : 0),
  ) as [number, number]
  return (to - from + 24) % 24
}

/** What a day and a week may have at most, breaks and overtime aside. */
function isTooLong(sentence: string) {
  const withMore = /overtime/i.test(sentence)
  const withBreak = /\b(break|lunch|meal|rest|interval)/i.test(sentence)
  const every = '(?:a|per|each|every|in a)'
  return (
    isOver(
      withMore ? 60 : 48,
      figure(sentence, String.raw`\bN hours ${every} week`, String.raw`\bN hours weekly`),
    ) ||
    isOver(
      withMore || withBreak ? 10 : 8,
      figure(sentence, String.raw`\bN hours ${every} day`, String.raw`\bN hours daily`),
    ) ||
    // breaks stand between them, and a shop may be open for longer than anybody works
    (!/\bopen/i.test(sentence) && isOver(10, clockHours(sentence))) ||
    /\bwork[^.]{0,60}\b(7|seven) days (a|per|each|every) week/i.test(sentence)
  )
}

const isPaidTwice = (sentence: string) => /\b(twice|double|two times|2 ?(times|x)|200 ?%)/i.test(sentence)

/** Overtime at the usual rate, or at less than twice of it. */
const isCheapOvertime = (sentence: string) =>
  /\bovertime\b/i.test(sentence) &&
  !isPaidTwice(sentence) &&
  /\bat (\w+ )?(normal|ordinary|usual|regular|same|standard|basic|flat)\b[^.]{0,25}\b(rate|wage|pay)|\b(one|time) and a half\b|\b1\.\d+ ?(times|x\b)|\b1\d\d ?(%|per ?cent)/i.test(
    sentence,
  )

const daysOf = (leave: string) => [
  String.raw`\bN (?:working )?days?(?: of)? (?:paid )?${leave}`,
  String.raw`${leave}[^.\d]{0,20}\bN (?:working )?days`,
]

export const LAW_POINTS: LawPoint[] = [
  {
    id: 'probation',
    title: 'Probation longer than the law allows',
    explain:
      'A worker is on probation for three months, or six in clerical work. For skilled work that could not be judged in that time, three more months are possible.',
    cite: 'Labour Act 2006, s. 4',
    severity: 'high',
    isBelow: sentence =>
      isOver(
        6,
        figure(
          sentence,
          String.raw`probation[^.\d]{0,40}\bN[- ]months?`,
          String.raw`\bN[- ]months?['’]? (?:of )?probation`,
        ),
      ) ||
      isOver(
        0,
        figure(
          sentence,
          String.raw`probation[^.\d]{0,40}\bN[- ]years?`,
          String.raw`\bN[- ]years?['’]? (?:of )?probation`,
        ),
      ),
  },
  {
    id: 'hours',
    title: 'More hours than a working week has',
    explain:
      'An adult works up to 8 hours a day and 48 hours a week, with at least one day off. What goes beyond that is overtime, up to 10 hours a day and 60 a week.',
    cite: 'Labour Act 2006, ss. 100, 102, 103 and 108',
    severity: 'high',
    isBelow: isTooLong,
  },
  {
    id: 'overtime',
    title: 'Overtime without its full pay',
    explain:
      'Whoever has a right to overtime under the Act gets twice their ordinary rate of basic wage and dearness allowance for it.',
    cite: 'Labour Act 2006, s. 108',
    severity: 'review',
    isBelow: sentence =>
      isCheapOvertime(sentence) ||
      /\b(no|without|not (be )?(entitled|eligible))\b[^.]{0,40}\bovertime\b|\bovertime\b[^.]{0,40}\b(included in|not (be )?paid|unpaid)\b/i.test(
        sentence,
      ),
  },
  {
    id: 'casual',
    title: 'Less casual leave than the law gives',
    explain: 'Everybody has at least 10 days of casual leave with full wages in a calendar year.',
    cite: 'Labour Act 2006, s. 115',
    severity: 'high',
    isBelow: sentence => isUnder(10, figure(sentence, ...daysOf('casual leave'))),
  },
  {
    id: 'sick',
    title: 'Less sick leave than the law gives',
    explain: 'Everybody has at least 14 days of sick leave with full wages in a calendar year.',
    cite: 'Labour Act 2006, s. 116',
    severity: 'high',
    isBelow: sentence => isUnder(14, figure(sentence, ...daysOf('sick leave'))),
  },
  {
    id: 'festival',
    title: 'Fewer festival holidays than the law gives',
    explain: 'Everybody has at least 11 days of festival holidays with wages in a calendar year.',
    cite: 'Labour Act 2006, s. 118',
    severity: 'high',
    isBelow: sentence => isUnder(11, figure(sentence, ...daysOf('festival (?:leave|holidays?)'))),
  },
  {
    id: 'maternity',
    title: 'Less maternity leave than the law gives',
    explain: 'Maternity benefit covers at least eight weeks before the birth and eight weeks after it.',
    cite: 'Labour Act 2006, s. 46',
    severity: 'high',
    isBelow: sentence =>
      isUnder(
        16,
        figure(
          sentence,
          String.raw`\bN weeks?['’]?(?: of)? (?:paid )?maternity`,
          String.raw`maternity[^.\d]{0,30}\bN weeks`,
        ),
      ) || isUnder(112, figure(sentence, ...daysOf('maternity leave'))),
  },
  {
    id: 'payday',
    title: 'Wages that come too late',
    explain: 'Wages are paid before the seventh working day after the month has ended is over.',
    cite: 'Labour Act 2006, s. 123',
    severity: 'high',
    isBelow: sentence =>
      /\b(salary|wages?|paid|pay)\b/i.test(sentence) &&
      isOver(
        12,
        figure(
          sentence,
          String.raw`\bN(?:st|nd|rd|th)(?: day)? of (?:the )?(?:next|following|subsequent) month`,
          String.raw`\bN days (?:after|of|from|following) (?:the )?(?:end of )?(?:the |each |every )?month`,
        ),
      ),
  },
  {
    id: 'notice',
    title: 'Notice that may be too short',
    explain:
      'A company that ends the job of a permanent worker gives 120 days of written notice where they are paid by the month, and 60 days otherwise, or wages in place of it.',
    cite: 'Labour Act 2006, s. 26',
    severity: 'review',
    isBelow: sentence =>
      !/probation/i.test(sentence) &&
      (isUnder(
        60,
        figure(sentence, String.raw`\bN days?['’]? (?:of )?(?:prior |written |advance )*notice`),
      ) ||
        isUnder(
          2,
          figure(sentence, String.raw`\bN months?['’]?s? (?:of )?(?:prior |written |advance )*notice`),
        )),
  },
  {
    id: 'dismissal',
    title: 'Dismissal without notice or hearing',
    explain:
      'A dismissal for misconduct takes a written charge, time to answer it and an inquiry. Any other ending by the company takes notice, or wages in its place.',
    cite: 'Labour Act 2006, ss. 23, 24 and 26',
    severity: 'review',
    isBelow: sentence =>
      /\b(terminat|dismiss|discharg)\w*[^.]{0,80}\bwithout (?:any |prior |giving )*(notice|reason|cause|inquiry|hearing)/i.test(
        sentence,
      ),
  },
]
