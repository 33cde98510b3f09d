import type { Asked } from '../thinking'
import { comparable } from './read-words'
import { isSlip } from './slips'
import { writtenSo } from './written-so'

/** Of a task that was handed over, its title is no request: "Help me get this done: Approve the accounts". */
export const wishOf = ({ text, task }: Asked) =>
  comparable(
    OF_BUTTONS.exec(text)?.[0] ??
      (task && text.endsWith(`: ${task.title}`) ? text.slice(0, -task.title.length - 2) : text),
  )
    .trim()
    .replace(NOT_UNDERSTOOD, '')
    .replace(THANKS_FIRST, '')
    .replace(THANKS_BEHIND, '$1')
    .replace(BACK_AGAIN, '')
    .replace(LET_IT_BE, '')
    .replace(REMIND_KINDLY, 'mone koriye den')
    .replace(REMIND_KINDLY_IN_BANGLA, 'মনে করিয়ে দেন')
    .replace(HOW_TO_GET_IT, withoutHow)
    .replace(ADDED_UP, '$1')
    .replace(SINCE_IT_BEGAN, 'this $1')
    .replace(THIS_YEAR_UNTIL, '')
    .replace(BEFORE_DASH, '$1: ')
    .replace(TASK_GIVEN, '$1: ')
    .replace(TASK_IN_SHORT, 'add a task: ')
    .replace(NOW_IN_SHORT, 'right now')
    .replace(AND_IN_SHORT, 'ar')
    .replace(AND_BY_SIGN, 'and ')
    .replace(HIM_IN_SHORT, 'unake')
    .replace(TO_NAMED_IN_SHORT, '$1 ke')
    .replaceAll(BEHIND_CODE, '')
    .replace(TOP_FEW, '')
    .replace(MADE_IT_TOO, '')
    .replace(SAME_FOR, 'and $1')
    .replace(SENT_TOO, 'and $1')
    .replace(SAME_FOR_IN_BANGLA, 'and $1')
    .replace(ONE_TOO, 'and $1')
    .replace(DAY_TOO, 'and $1')
    .replace(DATE_TOO, 'and $1')
    .replace(HERS_TOO, 'and $1')
    .replace(TELL_TOO, 'tell $1 too')
    .replace(BEFORE_QUESTIONS, '')
    .replace(THAT_THEN, 'and ')
    .replace(WHO_ELSE, 'who ')
    .replace(IN_ON_DAY, '$1 will be in')
    .replace(LATE_WITH_WORK, 'which of my tasks are late')
    .replace(ANYONE_FROM, 'and in ')
    .replace(LEAVE_AHEAD, 'which leave have I asked for')
    .replaceAll(WHO_ALL, 'ke ke')
    .replace(PART_OF_DAY, typed => PARTS.find(part => isSlip(typed.toLowerCase(), part)) ?? typed)
    .replace(REMINDED_WITHOUT_TO, '$& to')
    .replace(MAY_I_BE_OFF, 'I want to ')
    .replace(LEAVE_TO_GIVE, 'chuti')
    .replace(THE_LEAVE, '$1')
    .replace(AS_IT_SEEMS, '')
    .replace(MAY_I_BE_OFF_IN_BANGLA, '$1 $2 chai')
    .replace(NO_LEAVE_FOR, "decline $1's leave")
    .replace(GIVEN_AS_AWAY, '$1$2')
    .replace(IT_AT_THE_END, '$2 $1')
    .replace(STILL_TO_DO, '')
    .replace(GOT_DONE, 'হয়েছে'.normalize('NFKC'))
    .replace(WISHED_TO_ALL, 'tell everybody: $1')
    .replace(BACK_ON_HOLD, '$1 ')

/** "Put Asif back on hold" */
const BACK_ON_HOLD =
  /^((?:(?:please|pls|no|actually|and|ok)[\s,]+)*put \p{L}+(?: \p{L}+)?) back (?=on hold)/iu
/** "Wish everybody a happy new year from me" */
const WISHED_TO_ALL =
  /^(?:(?:please|pls|can you|could you) )*wish (?:everybody|everyone|all(?: of (?:them|us))?|the whole (?:company|factory)) (?:an? )?(\S.{2,60}?)(?: from (?:me|us|all of us))?[\s.!]*$/i

/** "সোশ্যাল অডিটের আর কয়টা কাজ বাকি": the same without আর */
const STILL_TO_DO = writtenSo('(?<=\\S(?:র|ের) )আর (?=(?:কয়|কত) ?(?:টা|টি|গুলো)? কাজ )')
/** "কস্টিং কি হয়ে গেছে?" */
const GOT_DONE = writtenSo('(?<=\\S )(?:কি|কী) হয়ে গ(?:ে|িয়ে)ছে(?=[\\s?।]*$)')

/** "Priya ke dao eta" */
const IT_AT_THE_END = writtenSo(
  '^([\\p{L}\\p{M}. ]{2,40} ?(?:ke|কে) (?:(?:diye|দিয়ে) )?(?:d(?:ao|en|in)|দ(?:াও|েন|িন))) ([eo]i?ta|kaj ?ta|[এও]ই?টা|কাজটা)[\\s.!।]*$',
)

/** What buttons ask in people's name goes on for models, or quotes a message: only how it begins is the wish. */
const OF_BUTTONS =
  /^(?:make an item in projects from this chat message(?= by )|sort everything waiting in to sort(?= and file what's clear))/i

/** "Na thak, chuti ta batil koro" says twice what is wanted. */
const LET_IT_BE = writtenSo(
  '^(?:(?:no|nah|na|না)[\\s,]+)?(?:thak(?:uk)?|never ?mind|nvm|থাক(?:ুক)?)[\\s,.;!।]+(?=.*(?<![\\p{L}\\p{M}])(?:cancel|withdraw|batil|বাতিল|ক্যান্সেল)(?![\\p{L}\\p{M}]))',
)

/** "Just back, what's due today?" wants nothing back. */
const BACK_AGAIN =
  /^(?:(?:i['’]?m|i am|just|finally) )+back(?: (?:at|in|to) (?:the )?(?:work|office|desk))?\s*[,.!;–-]+\s*(?=\S)/i
/** "Robibar mone koraiyen …" */
const REMIND_KINDLY = /(?<![\p{L}\p{M}])mone kor(?:a?iy(?:en|o)|ay(?:en|o)|aben|aio)(?![\p{L}\p{M}])/iu
const REMIND_KINDLY_IN_BANGLA = new RegExp(
  'মনে কর(?:াই?য়েন|িয়েন|াবেন|াইও|ায়ো|াইয়ো|িও|িয়ো)(?![\\p{L}\\p{M}])'.normalize('NFKC'),
  'u',
)

/** "Salary certificate lagbe, kivabe pabo", "I need a NOC, how do I get it": by asking for it, as they do */
const HOW_TO_GET_IT = new RegExp(
  '[\\s,;.।]{1,3}(?:(?:ami |eta |আমি |এটা )?(?:ki ?vabe|ki ?bhabe|kemne|kemon kore|কীভাবে|কিভাবে|কেমনে) (?:pa(?:bo|i)|n[ie]bo|পাবো?|নিবো?|নেবো?)|how (?:do|can|will|would) i get (?:it|one|that))[\\s.?!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)
const WANTS_IT = /(?<![\p{L}\p{M}])(?:(?:lagbe|dorkar|chai|লাগবে|দরকার|চাই)$|i (?:need|want) )/iu
const withoutHow = (said: string, at: number, text: string) => (WANTS_IT.test(text.slice(0, at)) ? '' : said)

/** "Costs since the start of the year" */
const SINCE_IT_BEGAN =
  /(?<!\p{L})(?:since|from) (?:the )?(?:start|beginning|begin) of (?:the|this) (year|month|week)(?: until (?:now|today))?(?!\p{L})/iu
/** "Costs this year until October": until then is of that year anyway */
const THIS_YEAR_UNTIL = /(?<!\p{L})this year (?=(?:until|till?|up to|before) )/iu

/** "How much did Nordic and Jamuna buy together?": of both it is told anyway, and "together" is no part of a name. */
const ADDED_UP = new RegExp(
  '^((?=.*(?:how (?:much|many)|what|total|kot[ao]|mot|কত|মোট)(?![\\p{L}\\p{M}])).{1,80}? (?:and|&|plus|ar|o|ebong|আর|ও|এবং) .{1,40}?) (?:(?:al|all |put |taken )?together|combined|in total|eksh?athe|(?:duita |dujon )?mil(?:e|iye)|একসাথে|একসঙ্গে|মিলে|মিলিয়ে)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "বুঝিনি, কাল কে ছুটিতে": the last answer was no help, so they ask again. */
const NOT_UNDERSTOOD =
  /^(?:(?:ami )?(?:kichu )?bujh(?:i|lam) ?(?:nai|ni|na)|(?:আমি )?(?:কিছু )?(?:বুঝি ?নি|বুঝি নাই|বুঝলাম না)|i (?:don'?t|didn'?t) (?:understand|get it))[\s,.।!]+(?=\S)/iu

/** "Thank you! Whose birthday is next?" thanks nobody else. */
const THANKS_FIRST =
  /^(?:ok[\s,]+)?(?:thank(?:s| (?:yo)?u)(?: (?:so|very) much| a lot)?|thx|ty|dhonnobad|ধন্যবাদ)\s*[.!।]+\s*(?=\S)/iu
/** "Approve Selina's leave, thank you"; behind a message, it is for whoever reads that */
const THANKS_BEHIND =
  /^((?:(?:please|pls) )?(?:approve|accept|decline|reject|cancel|withdraw|delete|move|mark|show|give|assign|log|book|undo) [^,.!;]{2,200}?)[,.!;]? ?(?:thank(?:s| (?:yo)?u)(?: (?:so|very) much| a lot)?|thx)[\s.!]*$/iu

/**
 * "Rafiqul bhai re ekta task dao, generator er quotation ana": the order is no part of what is to be done. In
 * "fire licence renew korar jonno rafi ke ekta task dao, 15 jan er moddhe" that stands before it.
 */
const TASK_GIVEN =
  /(^(?:(?! (?:jonn?[oe]|জন্য(?:ে)?) ).)*(?<![\p{L}\p{M}])(?:task|টাস্ক)) (?:d(?:ao|aw|en|in|io|iyen)|add kor(?:o|en|un)|দাও|দেন|দিন)(?:\s*[,:;।–-]+\s*| je | যে )(?=\S)/iu

/** "New task call the bank tomorrow" */
const TASK_IN_SHORT =
  /^(?:(?:a )?new task|to-?do) (?=\S+ \S)(?!(?:for|to|list|in|on|from|about|is|was|of|by)\b)(?!.*\?)/i

/** "Make a task for Priya - send the swatches": before what is to be written down, a dash is a colon. */
const BEFORE_DASH = new RegExp(
  `^((?:(?:please )?(?:(?:make|add|create|write|post|send)(?![\\p{L}\\p{M}])[^:]{0,30}?(?:task|item|to-?do|reminder|note|notice|message|comment)|tell|message|text|remind|ask)|[^:]{0,60}?(?:ekta|notun|একটা|নতুন) (?:task|kaj|টাস্ক|কাজ))(?![\\p{L}\\p{M}])[^:]{0,60}?) (?:-{1,2}|[–—]) (?=\\S)`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Sumi leave not ok" */
const NO_LEAVE_FOR =
  /^(?!(?:my|the|any|no|sick|casual|earned|annual)(?!\p{L}))(\p{L}+?)(?:'s)? (?:leave|chh?uti) (?:is )?(?:no|not (?:ok|okay|possible|approved))[\s.!]*$/iu

/** "How many are inside rn", "who's in atm", but not "where is the atm" */
const NOW_IN_SHORT = /(?<=\S )(?:rn|(?<!\b(?:an?|the|nearest) )atm)(?=[\s.?!]*$)/i
/** "R osusthotar chuti?" */
const AND_IN_SHORT = /^r(?= \S)/i
/** "N monday", "& monday" */
const AND_BY_SIGN = /^(?:(?:nd?|plus) |[&+] ?)(?=\S)/i

/** "PRO-9 ta Nila ke dao" names no hour and no amount. */
const BEHIND_CODE = /(?<=(?<![\p{L}\p{N}-])[a-z][a-z\d]*-\d{1,9}) ?(?:ta|ti|টা|টি)(?![\p{L}\p{M}])/giu

/** "Na, Shirin re" */
const TO_NAMED_IN_SHORT = /^((?:na+h?|no|ar)[\s,]+\p{L}+(?: \p{L}+)?) re(?=[\s.!]*$)/iu
/** "Take phone korbo, number dao": him, where the rest is Bangla as well */
const HIM_IN_SHORT =
  /(?<=^|[,.;] ?|\b(?:ami|amar|ekhon|aa?j|kal|ektu) )(?:take|oke|tare|onake)(?= (?!(?:\d|an?|the|my|me|it|this|that)\b)(?:.* )?(?:dao|den|din|bolo|bolen|janao|dekhao|pathao|korbo|korte|dibo|dite|lagbe|hobe|chai)\b)/gi

/** "Kar kar overtime beshi chilo, top 5 dao": such lists begin with those who have most. */
const TOP_FEW =
  /(?<=\S)\s*[,.;]\s*(?:(?:give|show)(?: me)? )?(?:the )?top (?:\d{1,2}|three|five|ten)(?: (?:dao|den|din|dekhao|dekhan|bolo|bolen|please|pls))?[^\p{L}\p{N}]*$/iu

/** "Make it Wednesday too" is one more day, and no other one. */
const MADE_IT_TOO =
  /^(?:and |please )*(?:make (?:it|that)|add|include|take) (?:on )?(?=(?:next |this )?(?:\p{L}{3,6}day|to?morrow) (?:too|also|as well)[\s.!]*$)/iu

/** "Hasina too", "Hasina o", "হাসিনাকেও" go on like "and Hasina". */
const ONE_TOO =
  /^(?:(?:and|ar|আর) )?(?!(?:me|i|you|thanks?|same)\b)([\p{L}\p{M}]+(?: [\p{L}\p{M}]+){0,2}?)(?: (?:too|also|as well|(?:ke )?o|keo|(?:কে )?ও)|কেও)[\s.!।]*$/iu

/** "Same for Hasina and Moriom", "hasinar jonno o same", "হাসিনারও একই" */
const SAME_FOR =
  /^(?:(?:and|please|pls|do) )*(?:the )?same (?:thing )?(?:(?:goes )?for|with|to) (?!(?:me|you|it|that|this)\b)([\p{L}\p{M}\p{N}., &]{2,60}?)(?: (?:too|also|as well|please|pls))*[\s.!]*$/iu
/** "Send it to Moriom too" */
const SENT_TOO =
  /^(?:(?:yes|ok|and|please|pls)[\s,]+)*(?:send|write|say|tell|give) (?:it|that|this)(?: message)? to (?!(?:me|you|it|that|this)\b)([\p{L}\p{M}., &]{2,60}?)(?:,? (?:too|also|as well))(?: (?:please|pls))?[\s.!]*$/iu
const SAME_FOR_IN_BANGLA = new RegExp(
  '^(?:(?:ar|আর) )?([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?)(?:e?r|ের|র)(?: ?(?:jonn?[eo]|ta|জন্য|টা))?(?: ?(?:o|ও))? (?:same|ek(?:o?i|[oi])|সেম|একই)(?: (?:kaj|kotha|kor\\S*|কাজ|কথা|কর\\S*))*[\\s.!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "সোমবারও", and after "kal ashbo na" also "porshu o na" */
const DAY_TOO = new RegExp(
  '^(?:(?:and|ar|আর) )?((?:\\S{1,9} )?(?:\\S+(?:bar|বার)|(?:aa?j|kal|আজ|কাল)(?:ke|কে)?|porshu|পরশু|to?morrow|\\p{L}+day)) ?(?:o|ও)(?: (?:na|না|lagbe|লাগবে))?[\\s.!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "The 4th too", "4 tarikh o", "৪ তারিখেও" */
const DATE_TOO = new RegExp(
  '^(?:(?:and|ar|আর) )?((?:(?:on|the) )*[\\d০-৯]{1,2} ?(?:st|nd|rd|th|tarikh|তারিখ))(?:e|ে)? ?(?:too|also|as well|o|ও)(?: lagbe| লাগবে)?[\\s.!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Shirin's one as well" */
const HERS_TOO = /^(?:and )?(\p{L}+)'s(?: (?:one|leave|request))? (?:too|also|as well)[\s.!]*$/iu

/** "Rakib keo bolo", "রাকিবকেও জানাও" */
const TELL_TOO =
  /^(?:(?:and|ar|আর) )?([\p{L}\p{M}]+(?: [\p{L}\p{M}]+)??) ?(?:keo|কেও) (?:bol|jan|বল|জান)[\p{L}\p{M}]*(?: (?:d|দ)[\p{L}\p{M}]+)?[\s.!।]*$/iu

/** "How much was that in September?" */
const THAT_THEN = /^(?:and )?how (?:much|many) (?:was|were) (?:that|it|this|those) (?=(?:in|on|for|last) )/i

/** "Who else is off tomorrow?": the list has them all. */
const WHO_ELSE =
  /^(?:and |so )?who else (?=(?:is|are|was|were|will be) (?:also )?(?:off|out|away|absent|late|on leave|here|working|missing|sick)(?!\p{L}))/iu

/** "How many of my team are in on Saturday?" is asked before that day. */
const IN_ON_DAY = /^((?:who|how many)(?: \S+){0,4}?) (?:is|are) in(?= on \S)/i

/** "What am I late on?" asks for work, and "am I late?" for this morning. */
const LATE_WITH_WORK =
  /^(?:what am i (?:late|behind) (?:on|with)|am i (?:late|behind) (?:on|with) (?:any(?:thing)?|some(?:thing)?)(?: (?:work|tasks?))?)(?=[^\p{L}]*$)/iu

/** After a list of people, "anyone from merchandising?" */
const ANYONE_FROM =
  /^(?:and |so )?(?:(?:is|are|was|were) )?any ?(?:one|body) (?:else )?from (?:the )?(?=\p{L}+(?: \p{L}+)?[^\p{L}\p{N}]*$)/iu

/** "What leave do I have coming up?" asks for no hours. */
const LEAVE_AHEAD =
  /^(?:(?:what|which) (?:leaves?|days? off|time off) (?:do i have|have i(?: got)?)|(?:do i have|have i(?: got)?) any (?:leaves?|days? off|time off)) (?:coming(?: up)?|ahead|upcoming|booked|planned)(?=[^\p{L}\p{N}]*$)/iu

/** "Aj k k late" */
const WHO_ALL = /\bk k\b/gi

/** "Can I take Sunday off?" is how most people ask for it; what is prepared waits for their yes. */
const MAY_I_BE_OFF =
  /^(?:can|cn|could|may) i (?:please )?(?=(?:take|ha?ve?|get|go on)\b(?:(?!\b(?:when|while|if|during|and(?! (?:\d|the \d|\w+day\b|tomorrow))|without|my (?:phone|shoes?|mask|helmet))\b).)*\b(?:off|leave)\b(?:[^\p{L}]*$|[,.;]|[^\p{L}]*(?:today|tomorrow|on|next|this|from)\b))/iu

/** "Kal casual leave den": said in Bangla, whatever the word */
const LEAVE_TO_GIVE = /\bleave(?= (?:diye )?(?:den|din|da[ow]|dey?o)[\s.!]*$)/i

/** "Amar chuti ta ke approve korbe?" */
const THE_LEAVE = /(?<![\p{L}\p{M}])(chh?uti|ছুটি) ?(?:ta|টা)(?![\p{L}\p{M}])/iu

/** "2 din lagbe mone hoy" */
const AS_IT_SEEMS = /(?<!\s)\s+(?:mone hoy|মনে হয়|i think|i guess)[\s.!।]*$/iu

const PARTS = ['morning', 'afternoon', 'evening']
/** "Remind me sat mornign to check the fabric" */
const PART_OF_DAY =
  /(?<=\b(?:\p{L}{3,6}day|sat|sun|mon|tues?|wed|thur?s?|fri|to?morrow|tmrw|tom|this) )\p{L}{5,10}(?!\p{L})/iu

const AT_TIME = String.raw`\d{1,2}(?:[:.]\d\d)?(?: ?[ap]m)?`
const ON_DAY =
  '(?:on |this |next )?(?:to?day|tonight|tomorrow|tom|t[mo]{1,3}r{0,2}o?w?|2mo?ro?w?|[a-z]{3,6}day|sun|mon|tues?|wed|thur?s?|fri|sat)(?:,? (?:the )?\\d{1,2}(?:st|nd|rd|th))?'
/** "Remind me tmrw 9 call buyer" */
const REMINDED_WITHOUT_TO = new RegExp(
  String.raw`^(?:please |pls |plz )?remind me (?!to )(?:${ON_DAY}(?: (?:at )?${AT_TIME})?|(?:at ${AT_TIME}|\d{1,2}(?:[:.]\d\d)? ?[ap]m)(?: ${ON_DAY})?)(?= (?!the \d|(?:to|about|that|of|for|at|in|on|by|and|or|if|when|who|what|where|which|how|why|every|before|after|again|please|pls|morning|noon|afternoon|evening|night|[ap]m)\b)\p{L})`,
  'iu',
)

const MAY_I_BE_OFF_IN_BANGLA =
  /^(?:ami|আমি) (?:ki|কি) (.{2,40}) (chuti|ছুটি) (?:nite|নিতে) (?:par\w+|পার\S+)[^\p{L}]*$/iu

const BEFORE_QUESTIONS =
  /^(?:(?:hey|hi|hello|vexo|please|pls|plz|ok|but|first)[\s,]+)*(?:(?:age|আগে) (?:amake |আমাকে )?(?:bol[oe]n?|bolun|বলো|বলেন|বলুন)|i (?:just )?(?:need|want|would like|wanna) (?:to )?know|do (?:you|u) know|(?:(?:can|could|would|will) (?:you|u) )?(?:please )?(?:tell me|let me know|show me(?= (?:who|what|when|which|how)\b))) (?:about )?/i

/** "Give the costing to Imran, I'm on leave on Sunday", "costing ta imran ke den, ami robibar chutite": why is no part of his name */
const GIVEN_AS_AWAY = new RegExp(
  [
    "^((?:(?:please|pls|can you) )*(?:give|assign|hand over|hand|pass|transfer|reassign) (?!leave|[^:]*:)\\S[^?]{1,80}? to [\\p{L}.]+(?: [\\p{L}.]+)??)[\\s,;.–-]+(?:(?:as|because|since|coz|cuz) )?(?:i['’]?m|i am|i['’]?ll be|i will be) (?:on (?:sick |casual )?leave|off|away|out|sick|ill|busy|not (?:in|here|there|coming))(?: [^,;.?]{2,30})?[\\s.!]*$",
    '^([^:?]{3,80}? (?:ke|কে) (?:d(?:ao|en|in|iyen)|(?:diye |দিয়ে )?d(?:en|ao)|দাও|দেন|দিন|দিয়ে দ(?:াও|েন|িন)))[\\s,;।]+(?:karon |কারণ )?(?:ami|আমি) (?:[\\p{L}\\p{M}\\d]+ ){0,3}?(?:chh?utite|ছুটিতে)(?: (?:thakbo?|achh?i|asi|থাকবো?|আছি))?[\\s.!।]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
