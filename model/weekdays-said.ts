/** How people begin the weekdays in Bangla, from Sunday: parts of patterns, to which “bar” or “বার” belongs. */
export const WEEKDAYS_IN_BANGLA = [
  '(?:রবি|রোব(?=বার))',
  'সোম',
  'মঙ্গল',
  'বুধ',
  '(?:বৃহস্পতি|বেস্পতি(?=বার)|বি[ষস](?:্য)?ুদ(?=বার))',
  '(?:শুক্র|শুক্?কুর(?=বার))',
  'শনি',
]
/** The same in Latin letters, as they are spelled. */
export const WEEKDAYS_AS_HEARD = [
  '(?:robi|r[ao]b[iy]?(?=bar))',
  'sh?om(?:o(?=bar))?',
  'mongol',
  '(?:budh|bud(?:d?ho)?(?=bar))',
  '(?:bri[a-z]+|besh?poti(?=bar)|bi[sh]+y?ud(?=bar))',
  '(?:sh?ukk?ro|sh?ukk?ur(?=bar))',
  'sh?oni',
]

/** Any of them without “bar”, as in "robi o budhbar" */
export const SHORT_WEEKDAY = [...WEEKDAYS_AS_HEARD, ...WEEKDAYS_IN_BANGLA].join('|')
