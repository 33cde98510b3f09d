/**
 * "Robibar bank e jete mone koriye dio", "amake kal sokale mone koriye dio courier er kotha": the day may stand anywhere, and what
 * is left is to be done.
 */
export function reminderInBangla(text: string) {
  if (!REMINDS.test(text) || OTHERS.test(text)) return undefined
  const said = text.replace(REMINDS, ' ').replace(TO_ME, ' ')
  const day = DAY.exec(said)?.[0]
  const title = said
    .replace(day ?? '', ' ')
    .replaceAll(/\s+/g, ' ')
    .trim()
  return title ? { title, ...(day && { day }) } : undefined
}

const inWords = (pattern: string) =>
  new RegExp(`(?<!\\S)(?:${pattern})(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu')

/** At the end, or before what it is about: "… bolechilo" tells of it. */
const REMINDS = inWords(
  '(?:mone kor(?:iy?e|ay)|মনে করিয়ে) (?:d(?:io|eo|ao|en|iyo|iyen|iben)|দিও|দিয়ো|দাও|দেন|দিন|দিয়েন|দিবেন)(?=[.!।]*$|.* (?:kotha|কথা)[.!।]*$)',
)
/** Whom a notice or a filing waits for is another matter. */
const OTHERS = inWords('sh?obai(?:ke)?|tader(?:ke)?|সবাইকে|সবাই|তাদের|তাদেরকে')
const TO_ME = inWords('amake|আমাকে')
const WEEKDAYS =
  '(?:robi|sh?om|mongol|budh|bri[a-z]+|sh?ukk?ro|sh?oni|রবি|সোম|মঙ্গল|বুধ|বৃহস্পতি|শুক্র|শনি)(?:bar|বার)'
const DAY = inWords(
  `(?:(?:agami|আগামী) )?(?:${WEEKDAYS}|aa?j(?:ke)?|kal(?:ke)?|p[ao]rshu|আজ(?:কে)?|কাল(?:কে)?|পরশু|[\\d০-৯]{1,2} (?:tarikh|তারিখ)(?:e|ে)?)(?: (?:sh?okal|bikal|dupur|rat|সকাল|বিকাল|বিকেল|দুপুর|রাত)(?:e|ে)?)?`,
)
