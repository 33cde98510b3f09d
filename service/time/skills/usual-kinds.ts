import { plainName } from '../../../model/names'

/** Kinds of leave as most companies call them. "My mother is sick" names none. */
export const USUAL_KINDS = {
  'casual leave': ['ক্যাজুয়াল ছুটি', 'ক্যাজুয়াল লিভ', 'নৈমিত্তিক ছুটি'],
  'sick leave': [
    'medical leave',
    'sick days',
    'অসুস্থতার ছুটি',
    'অসুস্থ ছুটি',
    'osustho chuti',
    'osukher chuti',
    'অসুখের ছুটি',
    'oshustho chuti',
    'সিক লিভ',
    'leave for fever',
    'জ্বরের জন্য ছুটি',
    'jorer jonno chuti',
    'অসুস্থতার জন্য ছুটি',
    'osusthotar jonno chuti',
  ],
  'earned leave': ['annual leave', 'আর্নড লিভ', 'অর্জিত ছুটি', 'বাৎসরিক ছুটি', 'বার্ষিক ছুটি', 'barshik chuti'],
  'maternity leave': ['মাতৃত্বকালীন ছুটি', 'মাতৃত্ব ছুটি', 'প্রসূতি ছুটি', 'matrittokalin chuti', 'matritto chuti'],
  'unpaid leave': ['leave without pay', 'beton chara chuti', 'বিনা বেতনে ছুটি', 'বেতন ছাড়া ছুটি'],
}

/** Whoever asks for leave names the kind in a word: "tomorrow off, unpaid". "Sick" alone may be their mother. */
export const KINDS_IN_SHORT = {
  ...USUAL_KINDS,
  'casual leave': ['casual', 'ক্যাজুয়াল', 'নৈমিত্তিক', 'noimittik', ...USUAL_KINDS['casual leave']],
  'earned leave': ['earned', 'annual', 'অর্জিত', 'orjito', 'আর্নড', ...USUAL_KINDS['earned leave']],
  'maternity leave': ['মাতৃত্বকালীন', 'matrittokalin', ...USUAL_KINDS['maternity leave']],
  'unpaid leave': [
    ...['unpaid', 'without pay', 'বিনা বেতনে', 'bina betone', 'বেতন ছাড়া', 'beton chara'],
    ...USUAL_KINDS['unpaid leave'],
  ],
}

/** Which of them a sentence names. */
export const kindIn = (text: string) =>
  Object.entries(KINDS_IN_SHORT).find(([kind, words]) =>
    [kind, ...words].some(said => ` ${plainName(text)} `.includes(` ${plainName(said)} `)),
  )?.[0]

/** Whether a company's own name for a kind of leave holds what people say for it. */
export const isOfKind = (name: string, kind: string) =>
  ` ${plainName(name)}`.includes(` ${plainName(kind.replace(/ leave$/, ''))}`)
