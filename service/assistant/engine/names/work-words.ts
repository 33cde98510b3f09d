import type { Word } from '../reading/read-words'

/**
 * Work is mostly written down in English, and spoken of in Bangla: “selai er somossa” are the skipped stitches. Only titles of work are
 * held against these, so that a word may stand here which means something else when people talk of pay or leave.
 */
const IN_TITLES = new Map(
  [
    'stitch সেলাই selai shelai',
    'skip ছুটে chute chhute',
    'fabric কাপড় kapor',
    'yarn সুতা সুতো suta suto',
    'cut কাটা কাটিং kata kating',
    'door দরজা dorja',
    'light বাতি bati',
    'cable তার',
    'fire আগুন agun',
    'machine মেশিন mesin',
    'water পানি pani',
    'picnic বনভোজন bonbhojon',
    'handbook হ্যান্ডবুক',
    'report প্রতিবেদন protibedon',
    'return ফেরত ferot',
    'worker শ্রমিক sromik shromik',
    'complaint grievance অভিযোগ ovijog obhijog',
    'price costing দাম dam',
    'comment মন্তব্য montobbo',
    'buyer ক্রেতা kreta',
    'lease ইজারা ijara',
    'repair মেরামত meramot',
  ].flatMap(group => {
    const [title = '', ...said] = group.normalize('NFKC').split(' ')
    return said.map(word => [word, title] as const)
  }),
)

/** How a title may have it */
export const inTitles = ({ typed, stem }: Pick<Word, 'typed' | 'stem'>) =>
  IN_TITLES.get(typed) ?? IN_TITLES.get(stem) ?? IN_TITLES.get(typed.replace(/(?<=[aeo])r$/, ''))
