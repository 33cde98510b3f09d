/** How people begin the weekdays in Bangla, from Sunday: parts of patterns, to which “bar” or “বার” belongs. */
export const WEEKDAYS_IN_BANGLA = ['(?:রবি|রোব(?=বার))', 'সোম', 'মঙ্গল', 'বুধ', 'বৃহস্পতি', 'শুক্র', 'শনি']
/** The same in Latin letters, as they are spelled. */
export const WEEKDAYS_AS_HEARD = ['(?:robi|r[ao]b[iy]?(?=bar))', 'sh?om', 'mongol', 'budh', 'bri[a-z]+', 'sh?ukk?ro', 'sh?oni']

/** Any of them without “bar”, as in "robi o budhbar" */
export const SHORT_WEEKDAY = [...WEEKDAYS_AS_HEARD, ...WEEKDAYS_IN_BANGLA].join('|')
