/** "Name is Nordic Kids", "the name: Nordic Kids", "নাম হলো নর্ডিক কিডস", "company name Nordic Kids": without what introduces it. */
export const nameTold = (typed: string) => typed.replace(INTRODUCED, '').trim() || typed

const WHOSE = '(?:the|their|his|her|its|company|companyr|business|কোম্পানির|প্রতিষ্ঠানের|ওনার|উনার|তার)'
/** "Nam Hai Textiles" is a name, and "Company 3" too. */
const INTRODUCED = new RegExp(
  `^(?:${WHOSE} )*(?:(?:[Nn]ame(?:['’]s| is|d)?|naam|nam|নাম(?:টা)?)(?: (?:holo|hocche|hochhe|hoilo|হলো|হল|হচ্ছে))?|called|[Cc]ompany(?=:| \\p{L}+ \\p{L}))\\s*[:–-]?\\s+(?=\\S)`.normalize(
    'NFKC',
  ),
  'u',
)
