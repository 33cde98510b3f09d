import { AT_WORK } from '../../assistant'
import { IN_HOURS } from '../../kernel/hours-from-now'

/** "After lunch", "before I leave": today, as an hour is */
const PART_OF_DAY = `(?:(?:(?:\\d{1,3}|an?|half an) (?:hours?|min(?:ute)?s?) )?before|after|at|during) ${AT_WORK}|this (?:morning|afternoon|evening)`
export const AT_PART_OF_DAY = new RegExp(
  `^(?:\\d\\d:\\d\\d, )?\\d{1,3} (?:hours?|min(?:ute)?s?) before: | (?:${PART_OF_DAY})$`,
  'i',
)

/** "Remind me in 2 hours to call the courier", "remind me after lunch to check the needles" */
export const REMINDER_SOON = new RegExp(
  `^(?:(?:please|pls|can you|could you) )*remind me (?<soon>${IN_HOURS.replaceAll(/\?<\w+>/g, '?:')}|${PART_OF_DAY}),? (?:(?:to|about|that) )?(?<toDo>(?!(?:ends|is|to)(?!\\p{L}))\\p{L}.+?)[.!\\s]*$`,
  'iu',
)

const BEFORE_PART =
  '(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)[a-z]{0,6}|day|to-?morrow|tmrw|today|in the|[\\d০-৯](?:st|nd|rd|th)?|bar|aa?j(?:ke)?|kal(?:ke)?|p[ao]rshu|tarikh(?:e)?|বার|আজ(?:কে)?|কাল(?:কে)?|পরশু|তারিখ(?:ে)?'
/** "Sunday morning", "kal bikale", "রবিবার সকালে": beside a day, it is no part of what is to be done. An hour behind it says more. */
export const PART_OF_NAMED_DAY = new RegExp(
  `(?<=(?:${BEFORE_PART}) )(?:(?:morning|noon|afternoon|evening|night)(?!\\p{L})|(?:sh?[ou]kal|bik[ae]l|dupur|sh?ondh?[ay]+|raa?t|সকাল|বিকাল|বিকেল|দুপুর|সন্ধ্যা|রাত)(?:e|y|ে|য়)?(?![\\p{L}\\p{M}]))(?! (?:at )?[\\d০-৯])`.normalize(
    'NFKC',
  ),
  'iu',
)
