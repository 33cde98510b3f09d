import { SHORT_WEEKDAY } from '../../../../model/weekdays-said'
import { UNMISTAKABLE_MONTH } from '../days/day-words'
import type { Asked } from '../thinking'
import { asKeyedWish, KEYED } from './keyed-wish'
import { comparable } from './read-words'
import { CODE } from './record-codes'
import { isSlip } from './slips'
import { writtenSo } from './written-so'

/** Of a task that was handed over, its title is no request: "Help me get this done: Approve the accounts". */
export const wishOf = ({ text, task }: Asked) =>
  READ_AS.reduce(
    (wish, [typed, as]) => (typeof as === 'string' ? wish.replace(typed, as) : wish.replace(typed, as)),
    comparable(
      OF_BUTTONS.exec(text)?.[0] ??
        (task && text.endsWith(`: ${task.title}`) ? text.slice(0, -task.title.length - 2) : text),
    ).trim(),
  )

/** What buttons ask in people's name goes on for models, or quotes a message: only how it begins is the wish. */
const OF_BUTTONS =
  /^(?:make an item in projects from this chat message(?= by )|sort everything waiting in to sort(?= and file what's clear))/i

const AT_TIME = String.raw`\d{1,2}(?:[:.]\d\d)?(?: ?[ap]m)?`
const ON_DAY =
  '(?:on |this |next )?(?:to?day|tonight|tomorrow|tom|t[mo]{1,3}r{0,2}o?w?|2mo?ro?w?|[a-z]{3,6}day|sun|mon|tues?|wed|thur?s?|fri|sat)(?:,? (?:the )?\\d{1,2}(?:st|nd|rd|th))?'

const DAY_SAID =
  '(?:(?:aj|kal|আজ|কাল)(?:ke|কে)?|porshu|পরশু|(?:[\\p{L}\\p{M}]+(?:bar|বার)|[a-z]{3,6}day|[\\d০-৯]{1,2} (?:tarikh|তারিখ))(?: ?(?:e|te|এ|ে|তে))?)'
const THEIR_LEAVE = '([\\p{L}\\p{M}]{2,20}?)(?: apa| bhai| আপা| ভাই)? ?(?:e?r|এর|ের|র) '
const NOT_GIVEN =
  '(?:chh?uti|ছুটি)(?: ?(?:ta|টা))? (?:d(?:io|iyo|iyen|iben|ien)|দ(?:িও|িয়ো|িয়েন|িবেন)) (?:na|না)(?=[\\s,;.!।]|$)'

/** "Rafi keo bolo", "রাফিকেও জানিয়ে দাও": the same message for him as well */
const NOT_TELLING = '(?! (?:[^ ]+ ){0,4}(?:bol|jan[ai]|বল|জান))'

/** What somebody else is to read stays as it was said. */
const TOLD_IN_BANGLA = '[^,;?।]{2,40}(?:ke|re|কে|রে) (?:bol|jan|likh|বল|জান|লিখ)'

const TITLED =
  '(?:(?:doctor|ডাক্তার) )?(?:bh?ai(?:ya)?|vai|apa|apu|sir|sh?ahe?b|sahab|madam|mam|ভাই|আপা|আপু|স্যার|সাহেব|ম্যাডাম)'
const THEIR_NUMBER =
  '(?: ?(?:y?er|r|এর|য়ের|ের|র))? (?=(?:(?:phone|mobile|ফোন|মোবাইল) )?(?:number|no|নম্বর|নাম্বার)(?: ?(?:ta|টা))?(?![\\p{L}\\p{M}]))'

const TELLS_OTHERS =
  /^(?:(?:please|pls|and|also) )*(?:tell|ask|inform|message|let|remind|write|announce)(?!\p{L})/iu

/** How people write, and what the rest reads in its place: one after the other, so that each finds what those above it left. */
const READ_AS: [typed: RegExp, as: string | ((typed: string, at: number, text: string) => string)][] = [
  // "বুঝিনি, কাল কে ছুটিতে": the last answer was no help, so they ask again.
  [
    /^(?:(?:ami )?(?:kichu )?bujh(?:i|lam) ?(?:nai|ni|na)|(?:আমি )?(?:কিছু )?(?:বুঝি ?নি|বুঝি নাই|বুঝলাম না)|i (?:don'?t|didn'?t) (?:understand|get it))[\s,.।!]+(?=\S)/iu,
    '',
  ],
  // several of them are no team leaders
  [/^(?:who|which)(?: all)? are my leads(?!\p{L})/iu, 'show my leads'],
  // "Paid 950 taka for paper, note it": into the books, and on no lead
  [
    /^((?:(?:i|we) )?(?:paid|bought|spent|gave|took|got|received|sent)(?!\p{L})(?=.*\d).*?)[,;.]? (?:and )?note (?:it|this|that)(?: down)?(?=(?: please| pls)?[^\p{L}]*$)/iu,
    '$1, write it down',
  ],
  [
    /(?<!\p{L})sh?ob (?:cheye|theke)(?= (?:besh?i|kom|boro|chh?oto|pur[ao]n|notun|bh?alo|kharap))/iu,
    'sobcheye',
  ],
  // "How many invoices are past their due date, and what do they add up to?"
  [/(?<!\p{L})past (?:the |their |its )?due dates?(?!\p{L})/iu, 'overdue'],
  [
    /(?<!\p{L})(?:what|how much) do(?:es)? (?:they|those|these|it|that|all of (?:them|it)) (?:all )?(?:add up|come|amount) to(?=[^\p{L}]*$)/iu,
    'how much is it in total',
  ],
  // "Didn't reach Uttara Mart again, 4th time": that was a call
  [
    /^(?:i |we )?(?:(?:did|could|was|can) ?n['’]?t|(?:did|could|was) not|cannot)(?: able to)? (?:reach|get hold of|get through to) (?!(?:him|her|them|it|my|the|our)(?!\p{L}))([^,;.:?]{3,40}?)(?: (?:again|today|yet|now))*(?=[,;.]|$)/iu,
    'I called $1, no answer',
  ],
  // "Anything that's stuck on me?": nothing that is blocked
  [
    /(?<=^(?:is |are |what|which|any ?thing)[^.?!]{0,30} )(?:stuck|held up|hanging|pending) (?:on|with|for) me(?!\p{L})/iu,
    'waiting for me',
  ],
  // "What needs me? Start with what can't wait" tells nobody to start anything
  [
    /(?<=^(?:is |are |what|which|any ?thing|show |list ).{0,80})[\s,;.?!]+(?:and |please |pls )*(?:start|begin) with (?:(?:the )?(?:most )?(?:urgent|important)(?: (?:ones?|things?|stuff))?|(?:what(?: ?ever)?|(?:the )?(?:things?|ones?|stuff)(?: (?:that|which))?) can(?:['’]?t|not) wait)(?=[^\p{L}]*$)/iu,
    ', most urgent first',
  ],
  // "Give me the rest of the day off", "বাকি দিনটা ছুটি দাও"
  [
    /(?<!\p{L})(?:the |my )?rest of (?:the day|today|my day) off(?!\p{L})/iu,
    (typed, _, text) => (TELLS_OTHERS.test(text) ? typed : 'this afternoon off'),
  ],
  [
    writtenSo(
      `(?<![\\p{L}\\p{M}])(?:(?:aa?j(?:ker?)?|আজ(?:কের?)?) )?(?:baki|বাকি) (?:din|দিন) ?(?:ta|tuku|টা|টুকু)? (?=(?:(?:amar|amake|আমার|আমাকে) )?(?:chh?uti|ছুটি) (?:d|lag|cha|ni|দ|লাগ|চা|নি))`,
    ),
    typed => (/^[a-z]/i.test(typed) ? 'aj bikale ' : 'আজ বিকালে '),
  ],
  // "Call done with Harun, he wants to meet": no piece of work is done
  [/^(?:my |the )?(?:phone )?call (?:is )?(?:done|finished|over) with (?=\p{L})/iu, 'I called '],
  // "Done with the collar comments", "I'm through with the costing"
  [
    /^(?:i(?:['’]?m| am) )?(?:(?:all|now|finally) )?(?:done|through|finished) with (?!(?:him|her|them|you|it|that|this|work|lunch|dinner|my shift|today)(?!\p{L}))(?=[^?]+$)/iu,
    'I finished ',
  ],
  // "how do you get to that number?", "eta kivabe hisab korla"
  [
    writtenSo(
      '^(?:(?:and|but|so) )?how (?:do|did|have) (?:you|we|they) (?:get|got|come|came|arrive|arrived) (?:to|at|up with) (?:that|this|the|those|these) (?:number|figure|amount|sum|total|result)s?[^\\p{L}]*$',
      '|^(?:(?:and|but|so) )?how (?:do|did|have|is|was) (?:you |we |they )?(?:(?:that|this|it) )?(?:work(?:ed)?|calculated?)(?: (?:that|this|it))?(?: out)?[^\\p{L}]*$',
      '|^(?:(?:eta|ota|এটা|ওটা) )?(?:kivabe|kibhabe|কীভাবে|কিভাবে) (?:hisab|হিসাব) (?:kor|কর|ho|হ)[\\p{L}\\p{M}]*[^\\p{L}\\p{M}]*$',
    ),
    'why?',
  ],
  // "Remind Rubel every Thursday to lock the cutting room", "mizanur ke protidin mone koray dio dorja dekhte": a message goes out once
  [
    /^(?:(?:please|pls|can you|could you) )*remind (?!(?:me|us)(?!\p{L}))(\p{L}+(?: (?:bh?ai|vai|apa|apu))?) ((?:every|each) \p{L}+(?: (?:morning|noon|afternoon|evening|night))?) to (.+?)[\s.!]*$/isu,
    'make a task for $1 to $3 $2',
  ],
  [
    writtenSo(
      '^(?!(?:ama|আমা))([\\p{L}\\p{M}]+(?: (?:bh?ai|vai|apa|apu|ভাই|আপা))?) ?(?:ke|কে) (pr[ao]ti ?din|roj|প্রতিদিন|রোজ) (?:mone|মনে) (?:kor|কর)[\\p{L}\\p{M}]* (?:d|দ)[\\p{L}\\p{M}]+,? (.+)$',
    ),
    '$1 ke ekta kaj dao: $3 $2',
  ],
  // "o koyta baje ashche" is she, where “o” may else be “and”
  [writtenSo('^(?:o|ও) (?=(?:ko[iy]|kokh?on|keno|kothay|কয়|কখন|কেন|কোথায়)[\\p{L}\\p{M}]* )'), 'se '],
  // "gotomash er cheye", "eimashe", "gotobochor", "গতমাসে"
  [/(?<!\p{L})(goto|agami|ei)(?=(?:mas?h?|sh?[oa]pt[ao]h?o?|bochh?or)(?:e|er)?(?!\p{L}))/giu, '$1 '],
  [/(?<![\p{L}\p{M}])(গত|আগামী|এই)(?=মাস(?:ে|ের)?(?![\p{L}\p{M}]))/gu, '$1 '],
  // "Fire door er kaj ar 2 din lagbe": its day moves by as much
  [
    writtenSo(
      '^(.{3,60}?) ?(er|ের|র) (kaj|কাজ) ?(?:ta|te|e|টা|টাতে|ে)? (?:ar|aro|আর|আরও|আরো) ([\\d০-৯]+) ?(?:din|দিন) (?:lagbe|লাগবে)[\\s.!।]*$',
    ),
    '$1 $2 $3 ta $4 din pichay dao',
  ],
  // "Kal to bondho, tai na?": whatever they expect, they ask
  [
    writtenSo(
      '^(?!.*(?:(?:ke|re|কে|রে) (?:bol|jan|jig|বল|জান|জিজ্ঞ)|(?:tell|ask|write|message) ))([^?]{3,80}?)(?:,? (?:tai|thik|তাই|ঠিক) (?:na|noy|না|নয়)|, (?:na|না))[\\s?।]*$',
    ),
    '$1?',
  ],
  // "In March, the 10th and 11th", "march er 10 ar 11 tarikh": the month is that of both
  [
    new RegExp(
      `(?<!\\p{L})(?:in )?(${UNMISTAKABLE_MONTH})(?: (?:please|pls))?, (?:on )?(?:the )?(\\d{1,2})(?:st|nd|rd|th)? (and|to|till|until|or) (?:the )?(\\d{1,2})(?:st|nd|rd|th)?(?=[^\\p{L}\\p{N}:]*$|[,;.] )`,
      'iu',
    ),
    'on $2 $3 $4 $1',
  ],
  [
    new RegExp(
      `(?<![\\p{L}\\p{M}])(${UNMISTAKABLE_MONTH}) ?(?:er|r|ের|এর|র) ([\\d০-৯]{1,2}) (ar|o|theke|আর|ও|থেকে) ([\\d০-৯]{1,2}) (?:tarikh|তারিখ)(?:e|ে)?(?![\\p{L}\\p{M}])`.normalize(
        'NFKC',
      ),
      'iu',
    ),
    '$2 $3 $4 $1',
  ],
  // "Kal to shukrobar, shonibar ke ke ashbe na", "tomorrow is Friday, who is off on Saturday?": only the second day is asked about.
  [
    writtenSo(
      "^(?:(?:(?:aj|kal)(?:ke)? (?:to|তো) |(?:আজ|কাল)(?:কে)? ?(?:to|তো) |(?:today|tomorrow)(?:[’']s| is) )(?:(?:a )?(?:fri|satur|sun|mon|tues|wednes|thurs)day|[\\p{L}\\p{M}]+(?:bar|বার)|(?:a )?holiday|closed|off|bondho|chh?uti|বন্ধ|ছুটি)|(?:aj|kal|আজ|কাল)(?:ke|কে)? (?:jum+ah?|জুম্মা|জুমা|[\\p{L}\\p{M}]+(?:bar|বার)))\\s*[,.;।]+\\s*(?=.*(?:day|bar|বার|tarikh|তারিখ|p[ao]rsh?u|পরশু)(?![\\p{L}\\p{M}]))",
    ),
    '',
  ],
  // "ke ke amar sathe nordhem er kaj kore", "who works with me on Nordhem": all who do, and not what is their own
  [
    writtenSo(
      '(?<=^(?:(?:ar|আর) )?(?:ke ke|kara|কে কে|কারা) )(?:amar|amader|আমার|আমাদের) (?:sh?athe|sh?onge|সাথে|সঙ্গে) (?=.*(?:kaj|কাজ))',
    ),
    '',
  ],
  [/(?<=^who(?: else)?(?: is|['’]s)? work(?:s|ing) )(?:together )?with me (?=on )/iu, ''],
  // "nadia apa amake ki kono kaj dise ajke?", "did Nadia give me any new task?": what they have to do, and not what she has
  [
    writtenSo(
      '^[\\p{L}\\p{M}]+(?: (?:apa|apu|bh?ai|sir|আপা|আপু|ভাই|স্যার))? (?:amake|আমাকে) (?:(?:ki|kono|notun|ar|কি|কোনো?|নতুন|আর) )*(?:kaj|task|কাজ|টাস্ক) (?:d(?:ise|iy?e?chh?en?|isen)|দ(?:িয়েছেন?|িছেন?|িসে))(?: (?:ki|naki|aa?j(?:ke)?|কি|নাকি|আজ(?:কে)?))*[^\\p{L}\\p{M}]*$|^(?:did|has) \\p{L}+(?: \\p{L}+)? (?:gave|give|given) me (?:(?:any|an?|some|new|more|other) )*(?:tasks?|work|items?|jobs?)(?: today| yet)?[^\\p{L}]*$',
    ),
    'what are my tasks?',
  ],
  // "the belt on table 4 is changed, close that job": no vacancy
  [
    /^((?!(?:who|what|which|when|if)(?!\p{L}))[^,;?]{4,100} (?:is|are|was|were|has been|have been|got) [^,;?]{3,60})[,.;] ?(?:so |please )?close (?:that|this|the) (?:job|ticket)(?=[\s.!]*$)/iu,
    '$1, mark it done',
  ],
  // "the costing is done, close it and tell Imran": he isn't to close it
  [
    /^((?:[^,;?]{2,100} (?:is|are) (?:done|finished|ready)|i(?:['’]ve| have)? (?:just )?(?:finished|completed) [^,;?]{2,100})[,;] ?(?:so |please )?)close (?:it|that)(?=,? and )/iu,
    '$1mark it done',
  ],
  // "Approve Salma's leave, the rest I'll do after lunch"
  [
    writtenSo(
      "(?<=^(?:(?:ok(?:ay)?|please|pls|just)[\\s,]+)*(?:approve|accept|decline|reject) [^,;.?]{2,60})[,;.] ?(?:(?:and|but) )?(?:the )?(?:rest|others) (?:i['’]?ll|i will|i can|can|will)(?! not)(?: [\\p{L}\\d]+){1,6}[\\s.!]*$",
      '|(?<=(?:approve|অ্যাপ্রুভ|অনুমোদন) (?:kor|কর)[\\p{L}\\p{M}]*)[,;।] ?(?:baki|বাকি) ?(?:gul[ao]|ta|গুল[োা]|টা)? ?(?:(?:ami|আমি) )?(?:pore|পরে)(?: [\\p{L}\\p{M}]+){1,2}[\\s.!।]*$',
    ),
    '',
  ],
  // "Give the two leads nobody has yet to Fahim"
  [
    /(?<=^(?:(?:please|pls|ok|and|then)[\s,]+)*(?:give|hand|assign|pass) (?:\p{L}+ )?)(?:all )?the (?:(?:two|three|new|\d+) )*leads (?:(?:that|which) )?(?:nobody|no ?one) (?:has|took|owns)(?: taken)?(?: yet)?(?=[\s.!]*$| to )/iu,
    'the unassigned leads',
  ],
  [
    /^((?:(?:please|pls|ok|and|then)[\s,]+)*(?:give|hand|assign|pass)) (?!all |the )(\p{L}{3,}) ((?:all )?the (?:two |three |\d+ )?(?:new|unassigned) leads)[\s.!]*$/iu,
    '$1 $3 to $2',
  ],
  // "hatar kaj ta shonibar na, robibar e nao": only the second day counts
  [
    writtenSo(
      '(?<=(?:kaj|task|কাজ|টাস্ক) ?(?:ta|টা) |-\\d{1,6} )[\\p{L}\\p{M}]{2,8}(?:bar|বার) ?(?:e|ে|এ)? ?(?:na|না),? (?=[\\p{L}\\p{M}]{2,8}(?:bar|বার))',
    ),
    '',
  ],
  // "নিয়োগপত্রের একটা কপি লাগবে"
  [writtenSo('(?<= )(?:ekta|একটা) (?=(?:copy|কপি) (?:lagb|dorkar|d|লাগব|দরকার|দ))'), ''],
  // "ওনার সাথে", "onar kache" is theirs, where "ওনার কে" may ask for the owner
  [
    writtenSo(
      '(?<![\\p{L}\\p{M}])ওনার(?= (?:সাথে|সঙ্গে|কাছে|জন্যে?|(?:নম্বর|নাম্বার|মোবাইল|ইমেইল|ঠিকানা|ফোন|ছুটি|কাজ)(?:টা|ের|টার)?)(?![\\p{L}\\p{M}]))',
    ),
    'উনার',
  ],
  [
    /(?<!\p{L})onar(?= (?:sh?athe|sh?onge|kac?h?e|jonn?[oe]|(?:number|mobile|email|thikana|phone|chh?uti|kaj)(?:ta|er|tar)?)(?!\p{L}))/giu,
    'unar',
  ],
  // "শনিবার ৪টায় ইমরান ভাইয়ের সাথে মিটিং দাও": with whom comes first
  [
    writtenSo(
      '^((?:(?:[\\p{L}]{2,6}bar|[\\p{L}\\p{M}]{2,10}বার|aj(?:ke)?|kal(?:ke)?|porsh?u|আজ(?:কে)?|কাল(?:কে)?|পরশু) )?(?:(?:sh?okal|bikal|dupur|সকাল|বিকাল|দুপুর)(?:e|ে)? )?[\\d০-৯]{1,2} ?(?:tay?|টায়)) ([^,;।?]{2,40} (?:sh?athe|sh?onge|সাথে|সঙ্গে)) (?=(?:ekta |একটা )?(?:meeting|মিটিং) (?:rakh|d|kor|রাখ|দ|কর))',
    ),
    '$2 $1 ',
  ],
  // "I have read the visitor rules" is as good as "I read …"
  [/^((?:ok(?:ay)?[\s,]+)?i)(?:['’]?ve| have)(?: already| just)* (?=read )/iu, '$1 '],
  // "Can Farhana give me a letter for the bank?"
  [
    /^(?:can|could|will|would) (?!you )\p{L}+(?: \p{L}+)? (?:give|write|make|issue)(?: for)? me (?=an? (?:\p{L}+ )?(?:letter|certificate|noc)(?!\p{L}))/iu,
    'I need ',
  ],
  // "Rakib keo bolo", "রাকিবকেও একই কথা জানাও", "tell Rakib the same"
  [
    writtenSo(
      '^(?:(?:and|ar|আর) )?([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??) ?(?:ke ?o|কে ?ও)(?: (?:eki|same|একই|সেম)(?: (?:kotha|কথা))?)? (?:bol|jan|বল|জান)[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?[\\s.!।]*$',
    ),
    'tell $1 too',
  ],
  // "Rakib keo bolo 8 tay ashte" says all of it
  [
    writtenSo(
      '^(?:(?:and|ar|আর) )?([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??) ?(ke|কে) ?(?:o|ও) (?=(?:bol|jan|বল|জান)[\\p{L}\\p{M}]* \\S)',
    ),
    '$1 $2 ',
  ],
  [
    /^(?:(?:and|also|please|pls) )*(tell|ask) (\p{L}+(?: \p{L}+)??) the same(?: thing)?(?: too| as well)?[\s.!]*$/iu,
    '$1 $2 too',
  ],
  // "Has Tanvir seen my leave?", "amar chuti ta ki Tanvir bhai dekhse": what came of it
  [
    /^(?:did|has) (\p{L}+(?: \p{L}+)?) (?:already |even )?(?:seen?|look(?:ed)? at|check(?:ed)?|answer(?:ed)?|read|open(?:ed)?) my leave(?: request| application)?(?: yet| already)?[\s?.!]*$/iu,
    'did $1 approve my leave?',
  ],
  [
    writtenSo(
      `^(?:amar|আমার) (?:chuti|ছুটি)(?:r|র)?(?: ?(?:ta|টা|dorkhasto|abedon|দরখাস্ত|আবেদন))*(?: (?:ki|কি))? ([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??)(?: (?:ki|কি))? (?:dekh|দেখ)(?:se|sen|e?ch?h?en?|ছে|ছেন|েছে|েছেন)(?: (?:ki|কি|naki|নাকি))?[\\s?.!।]*$`,
    ),
    'did $1 approve my leave?',
  ],
  [
    writtenSo(
      `^([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??)(?: (?:ki|কি))? (?:amar|আমার) (?:chuti|ছুটি)(?:r|র)?(?: ?(?:ta|টা|dorkhasto|abedon|দরখাস্ত|আবেদন))*(?: (?:ki|কি))? (?:dekh|দেখ)(?:se|sen|e?ch?h?en?|ছে|ছেন|েছে|েছেন)(?: (?:ki|কি|naki|নাকি))?[\\s?.!।]*$`,
    ),
    'did $1 approve my leave?',
  ],
  // "Needle course ta Nadia keo dao", "নাদিয়াকেও … দাও"
  [writtenSo(`(?<=\\p{L}{3}) ke ?o(?= )${NOT_TELLING}`), ' ke'],
  [writtenSo(`(?<=[\\p{L}\\p{M}]{3})কেও(?= )${NOT_TELLING}`), 'কে'],
  // "Is Fahim in the office or out with a buyer?"
  [/^(is \p{L}+(?: \p{L}+)? in (?:the )?office) or (?:out|away|outside)(?!\p{L})[^,;]{0,40}$/iu, '$1'],
  // "Gto mashe koto khoroch hoise"
  [/(?<!\p{L})gto(?= ?(?:mash?|sh?opta|sh?apta|bochh?or|kal))/giu, 'goto'],
  // "Robibar e taka tulte mone koriyo", "sunday te …", "12 tarikh e mone koraio": the ending belongs to the day, and not to what is to be done then
  [
    writtenSo(
      `(?<![\\p{L}\\p{M}])((?:${SHORT_WEEKDAY})(?:bar|বার)|tarikh|তারিখ|(?:sun|mon|tues|wednes|thurs|fri|satur)day) (?:t?e|এ|তে) (?=(?:\\S.* )?(?:mone kor|মনে কর))`,
    ),
    '$1 ',
  ],
  // "Kal ke phone korte mone koraio" is “kalke”, and nobody's name.
  [/(?<!\p{L})(kal|aj|porshu) ke (?=(?:\S+ ){0,8}mone kor)/iu, '$1ke '],
  // "Ar robibar amake mone koray dio" is no reminder of “ar”.
  [/^(?:ar|r|আর) (?=.*(?:amake|আমাকে) .*(?:mone kor|মনে কর))/iu, ''],
  // "Thank you! Whose birthday is next?" thanks nobody else.
  [
    /^(?:ok[\s,]+)?(?:thank(?:s| (?:yo)?u)(?: (?:so|very) much| a lot)?|thx|ty|dhonnobad|ধন্যবাদ)\s*[.!।]+\s*(?=\S)/iu,
    '',
  ],
  // "Approve Selina's leave, thank you"; behind a message, it is for whoever reads that
  [
    /^((?:(?:please|pls) )?(?:approve|accept|decline|reject|cancel|withdraw|delete|move|mark|show|give|assign|log|book|undo) [^,.!;]{2,200}?)[,.!;]? ?(?:thank(?:s| (?:yo)?u)(?: (?:so|very) much| a lot)?|thx)[\s.!]*$/iu,
    '$1',
  ],
  // "Rubel sick leave ok. thx"
  [
    /^((?!(?:(?:please|pls|ok|and|can you|also) )*(?:tell|ask|message|msg|text|write|send|post|remind|let|inform|notify|say|reply|answer|add|comment|note|thank)(?!\p{L}))(?!.*(?:ke|re|কে|রে) )[^,.!;:]{6,200})[.!;] ?(?:thank(?:s| (?:yo)?u)(?: (?:so|very) much| a lot)?|thx|ty)[\s.!]*$/iu,
    '$1',
  ],
  // "Write Jahanara: are you coming?", "inform Nusrat that I'm ill": to her, and no letter or notice
  [
    /^((?:(?:please|pls|ok|can you|also|and) )*)(?:write|inform)(?: to)? (?=(?!(?:an?|the|my|our|this|that|it|in|on|down|up|out|me|us|him|her|them|all|every\p{L}*|notice|letter|message|msg|mail|email|note|comment|post|sms|reply|text)(?!\p{L}))\p{L}+(?:(?: and|,|) \p{L}+){0,4}(?::| that) )/iu,
    '$1message ',
  ],
  // "The leave of Hasina too", "Hasina er chuti tao": what was just done with another's
  [
    /^(?:(?:and|also|ar) )+(?:the )?leave (?:of|for) (\p{L}+(?: (?!(?:too|also|as)(?!\p{L}))\p{L}+)?)(?: too| also| as well)?[\s.!]*$/iu,
    "and $1's leave as well",
  ],
  [
    /^(?:the )?leave (?:of|for) (\p{L}+(?: (?!(?:too|also|as)(?!\p{L}))\p{L}+)?) (?:too|also|as well)[\s.!]*$/iu,
    "and $1's leave as well",
  ],
  [/^(?:ar )?(\p{L}+) ?er chh?uti ?(?:ta)? ?o[\s.!]*$/iu, "and $1's leave as well"],
  // "Call off my leave" makes no call.
  [
    /^((?:(?:please|pls|ok|can you) )*)call off (?=(?:my|the|that|this) (?:\p{L}+ )?(?:leave|days? off|chh?uti)(?!\p{L}))/iu,
    '$1cancel ',
  ],
  // "Just back, what's due today?" wants nothing back.
  [
    /^(?:(?:i['’]?m|i am|just|finally) )+back(?: (?:at|in|to) (?:the )?(?:work|office|desk))?\s*[,.!;–-]+\s*(?=\S)/i,
    '',
  ],
  // "Na thak, chuti ta batil koro" says twice what is wanted.
  [
    writtenSo(
      '^(?:(?:no|nah|na|না)[\\s,]+)?(?:thak(?:uk)?|never ?mind|nvm|থাক(?:ুক)?)[\\s,.;!।]+(?=.*(?<![\\p{L}\\p{M}])(?:cancel|withdraw|batil|বাতিল|ক্যান্সেল)(?![\\p{L}\\p{M}]))',
    ),
    '',
  ],
  // "রবিবার ১১টায় কামাল আর তানভীরের সাথে বসব, ওদের জানিয়ে দাও" asks them for a meeting.
  [
    writtenSo(
      '^([^,;।?]{5,120} (?:sh?athe|sh?onge|সাথে|সঙ্গে)) (?:(?:ekta |একটা )?(?:meeting|মিটিং) (?:kor|কর)|bo(?:sh?|ch)|বস)(?:bo?|ব|বো)[\\s,;।]+(?:oder|tader|take|oke|ওদের|তাদের|তাকে|ওকে)(?:ke|কে)? (?:(?:jani?ye|bole|জানিয়ে|বলে) (?:d|দ)[\\p{L}\\p{M}]+|jana(?:o|n)|bol(?:o|en)|জানা(?:ও|ন)|বল(?:ো|েন))[\\s.!।]*$',
    ),
    '$1 meeting rakho',
  ],
  // "Kal bade porshu": the day after tomorrow, and nothing is left out
  [writtenSo('(?<![\\p{L}\\p{M}])(?:kal(?:ke)?|কাল(?:কে)?) (?:bade|badey|baad|বাদে|বাদ) (?=porsh?u|পরশু)'), ''],
  // "First one's done", "prothom ta shesh"
  [
    /^(?:(?:ok|and|the)[\s,]+)*(first|second|third|last|1st|2nd|3rd)(?: (?:one|item|task))?(?:['’]?s| is| are)? (?:(?:all|already|now) )?(?:done|finished|completed)(?: (?:already|now))?[\s.!]*$/iu,
    'mark the $1 one as done',
  ],
  [
    writtenSo(
      '^(?:prothom|প্রথম) ?(?:ta|টা) (?:sh?esh|done|শেষ|ডান)(?: (?:ho[iy]|kor|হ|কর)[\\p{L}\\p{M}]+(?: g[a-z]+| গ[\\p{L}\\p{M}]+)?)?[\\s.!।]*$',
    ),
    'mark the first one as done',
  ],
  // "Buyer er sample er kaj ta kar kache": whose sample it is, no title says
  [/^(?:buyer|client|বায়ার) ?(?:er|['’]s|ের) (?=\S+ (?:er )?(?:kaj|task|কাজ))/iu, ''],
  // "Who has perfect attendance this month?" asks for those who never missed a day
  [
    /^(who|which \p{L}+)(?: has| had| have|['’]s got)? (?:a )?(?:perfect|full) attendance(?!\p{L})/iu,
    '$1 had no absence',
  ],
  // "Put a task for me to sit with them"
  [
    /^((?:(?:please|pls|and|ok)[\s,]+)*)(?:put|set|keep)(?: down| up| in)? an? (?:new )?(?=(?:task|to-?do|reminder) )/iu,
    '$1add a ',
  ],
  // "Approve Moriom's leave and give her a task to hand over"; behind what somebody reads or has to do, it may be theirs
  [
    /^((?:(?:please|pls|ok|and|also) )*(?:(?:approve|accept|grant|thank|congratulate|promote|welcome|mark|move) [^:]{2,120}?(?:[,.;]| and| then)(?: (?:and|then|also))* )?)(?:give|assign) (him|her|them) an? (?:new )?(task|to-?do)(?= to |:)/iu,
    '$1add a $3 for $2',
  ],
  // "Give the fire doors to Rubel, not Mizan": who has them anyway is no matter
  [
    /^((?:(?:please|pls)[\s,]+)*(?:give|assign|hand(?: over)?|pass|transfer) [^?:]{2,80}? to \p{L}+(?: \p{L}+)?),? (?:and )?not (?:to )?\p{L}+(?: \p{L}+)?(?=[\s.!]*$)/iu,
    '$1',
  ],
  // "My costing task: add that the yarn went up"
  [
    /^(?:(?:my|the|our) )?(?:([^:,;?]{2,60}?) (?:task|item)|([a-z]{2,8}-\d{1,6})): (?:add|note|write)(?: down)? that (?=\S)/iu,
    'comment on $1$2: ',
  ],
  // "রুবেল আর নুসরাতকে মনে করিয়ে দাও"
  [
    writtenSo(
      '^([\\p{L}\\p{M}]{3,}) (?:ar|o|ebong|আর|ও|এবং) (?!amake|আমাকে)([\\p{L}\\p{M}]{3,}?) ?(?:ke|কে) (?:mone kor\\S*|মনে কর\\S*) (?:d|দ)[\\p{L}\\p{M}]+[\\s.!।]*$',
    ),
    'remind $1 and $2',
  ],
  // "Robibar mone koraiyen …"
  [/(?<![\p{L}\p{M}])mone kor(?:a?iy(?:en|o)|ay(?:en|o)|aben|aio)(?![\p{L}\p{M}])/iu, 'mone koriye den'],
  // "রবিবার মনে করায়েন"
  [writtenSo('মনে কর(?:াই?য়েন|িয়েন|াবেন|াইও|ায়ো|াইয়ো|িও|িয়ো)(?![\\p{L}\\p{M}])'), 'মনে করিয়ে দেন'],
  // "Salary certificate lagbe, kivabe pabo", "I need a NOC, how do I get it": by asking for it, as they do
  [
    writtenSo(
      '[\\s,;.।]{1,3}(?:(?:ami |eta |আমি |এটা )?(?:ki ?vabe|ki ?bhabe|kemne|kemon kore|কীভাবে|কিভাবে|কেমনে) (?:pa(?:bo|i)|n[ie]bo|পাবো?|নিবো?|নেবো?)|how (?:do|can|will|would) i get (?:it|one|that))[\\s.?!।]*$',
    ),
    withoutHow,
  ],
  // "How much did Nordic and Jamuna buy together?": of both it is told anyway, and "together" is no part of a name.
  [
    writtenSo(
      '^((?=.*(?:how (?:much|many)|what|total|kot[ao]|mot|কত|মোট)(?![\\p{L}\\p{M}])).{1,80}? (?:and|&|plus|ar|o|ebong|আর|ও|এবং) .{1,40}?) (?:(?:al|all |put |taken )?together|combined|in total|eksh?athe|(?:duita |dujon )?mil(?:e|iye)|একসাথে|একসঙ্গে|মিলে|মিলিয়ে)(?![\\p{L}\\p{M}])',
    ),
    '$1',
  ],
  // "Costs since the start of the year"
  [
    /(?<!\p{L})(?:since|from) (?:the )?(?:start|beginning|begin) of (?:the|this) (year|month|week)(?: until (?:now|today))?(?!\p{L})/iu,
    'this $1',
  ],
  // "Who approves my leave when Nusrat apa is on leave?": the answer says who does it in her place
  [
    /^((?:and |so )?who (?:approves|decides on|signs) my leave) (?:when|while|if) [^,;?]{3,60}(?=[\s?.]*$)/iu,
    '$1',
  ],
  [
    writtenSo(
      '^[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? (?:(?:chh?uti ?te|ছুটিতে) (?:thakle|gele|থাকলে|গেলে)|(?:na|না) (?:thakle|থাকলে)) (?=(?:amar|আমার) (?:chh?uti|ছুটি) (?:ke|কে) )',
    ),
    '',
  ],
  // "Kal chara ar kobe bondho ei mashe"
  [
    writtenSo(
      '^(?:kal|aj|কাল|আজ) (?:chh?ara|bade|ছাড়া|বাদে) (?:ar|আর) (?=(?:kobe|kon|কবে|কোন)(?![\\p{L}\\p{M}]))',
    ),
    '',
  ],
  // "Sumi r 16 tarikh er chuti ta dio na, onek kaj": why goes along
  [
    writtenSo(`^${THEIR_LEAVE}(?:([\\d০-৯]{1,2}) (?:tarikh|তারিখ)(?: ?(?:er|এর|ের))? )${NOT_GIVEN}`),
    "decline $1's leave on $2 tarikh",
  ],
  [writtenSo(`^${THEIR_LEAVE}${NOT_GIVEN}`), "decline $1's leave"],
  // "Needles er kaj ta kal sesh korte parbo na, robibar den", "I can't finish the needles tomorrow, make it Sunday"
  [
    writtenSo(
      `^(?!${TOLD_IN_BANGLA})([^,;?।]{3,60}?)(?: ?(?:er|ের))?(?: (?:kaj|task|কাজ|টাস্ক) ?(?:ta|টা)?)?(?: ${DAY_SAID})? (?:(?:sh?esh|শেষ) )?(?:(?:korte|করতে) (?:parbo?|পারবো?)|hobe|হবে) (?:na|না)[\\s,;।]+(${DAY_SAID}) (?:d|kor|niye|দ|কর|নিয়ে)[\\p{L}\\p{M}]*(?: (?:ja|d|যা|দ)[\\p{L}\\p{M}]+)?[\\s.!।]*$`,
    ),
    'make $1 due $2',
  ],
  [
    /^i (?:can['’]?t|cannot|won['’]?t)(?: be able to)? (?:finish|complete) ([^,;?]{3,60}?)(?: (?:(?:by|on|until) )?(?:today|tomorrow|\p{L}{3,6}day))?[,;.] (?:so )?(?:please )?(?:make it|move it to|push it to|set it to) (?=(?:next )?(?:tomorrow|\p{L}{3,6}day|\d)[^,;?]{0,20}$)/iu,
    'make $1 due ',
  ],
  // "Eta kobe ship hobe?"
  [
    writtenSo(
      '^(?:[eo]i?ta|[এও]ই?টা) (?:kobe|কবে) (?:ship(?:ment)?|শিপ(?:মেন্ট)?) (?:hobe|হবে|jabe|যাবে)[\\s?।]*$',
    ),
    'when does it ship?',
  ],
  // "Update on the sixth floor: doors arrive on Saturday"
  [/^(?:a |my )?(?:quick |status )?update (?=(?:on|for) [^:?]{3,60}: \S+ \S)/iu, 'post an update '],
  // "Sumi needs needles", "sumi er sui lagbe": no course about them
  [
    /^(?!(?:i|we|who|what|which|it|that|this|tell|ask|inform|let|message|text|msg|write|remind|post|say|if|when)(?!\p{L}))\p{L}+(?: \p{L}+){0,2} (?:needs?|wants?) (?:(?:new|some|more|an?|another|\d+) )*needles?(?: (?:now|today|please|pls|asap|urgently))*(?:[,;.] (?:his|hers|the|it|one|they)(?!\p{L})[^,;?]*|[^\p{L}\p{N}]*)$/iu,
    'we need needles',
  ],
  [
    writtenSo(
      `^(?!${TOLD_IN_BANGLA}|(?:ama|আমা|kar|কার))`,
      '[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+){0,2}?(?: ?(?:er|r)|ের|র) (?:(?:notun|ekta|[ae]ro|kichh?u|নতুন|একটা|আরও?|আরো|কিছু) )*(?:needle|sh?ui|sh?uch|নিডল|সুই|সুঁই|সুচ|সূচ) (?:lagbe|dorkar|chai|লাগবে|দরকার|চাই)[^\\p{L}\\p{M}\\p{N}]*$',
    ),
    'we need needles',
  ],
  // "Apa kothay?"
  [
    writtenSo(
      '^(?:(?:amar|amader|আমার|আমাদের) )?(?:apa|apu|sir|madam|mam|boss|আপা|আপু|স্যার|ম্যাডাম|বস) (?:(?:aj(?:ke)?|ekhon|আজ(?:কে)?|এখন) )?(?:kothay|koi|কোথায়|কই)[^\\p{L}\\p{M}\\p{N}]*$',
    ),
    'is my manager in today?',
  ],
  // "Apa kobe ashbe?", "sir ki aj ache": nobody calls themselves so
  [
    writtenSo(
      '^(?:(?:amar|amader|আমার|আমাদের) )?(?:apa|apu|sir|madam|mam|boss|আপা|আপু|স্যার|ম্যাডাম|বস)(?= (?:(?:ki|aj(?:ke)?|kal(?:ke)?|ekhon|abar|kobe|kokhon|koytay|chh?uti theke|office ?e|কি|আজ(?:কে)?|কাল(?:কে)?|এখন|আবার|কবে|কখন|কয়টায়|ছুটি থেকে|অফিসে) )*',
      '(?:ash?(?:be|ben|ch?h?en?|sen?)|(?:ph|f)ir(?:be|ben)|ach?h?en?|asen?|আস(?:বে|বেন|ছেন?)|এসেছেন?|ফির(?:বে|বেন)|আছেন?)(?: (?:ki|kobe|kokhon|কি|কবে|কখন))?[^\\p{L}\\p{M}\\p{N}]*$)',
    ),
    typed => (/[a-z]/i.test(typed) ? 'amar manager' : 'আমার ম্যানেজার'),
  ],
  // "Salma's manager?"
  [
    /^(?:and )?(?!(?:who|what|where|how|let|it|that|there)['’])(\p{L}+(?: \p{L}+)?['’]s) (manager|supervisor|boss)\s*\?+$/iu,
    'who is $1 $2?',
  ],
  // "Robibar e niye jan" is no January
  [/(?<=(?<!\p{L})niye )jan(?=[\s.!]*$)/iu, 'jao'],
  // "Jahanara oshustho, ajker jonno sick leave den": entered for her
  [
    /^((?!(?:ami|amar|amra) )\p{L}+(?: \p{L}+)? (?:oshustho|asustho|sick)[,;.] [^,;?]{0,40}(?:leave|chh?uti)) (?=(?:den|din|dao|dien)[\s.!]*$)/iu,
    '$1 likhe ',
  ],
  [
    writtenSo(
      '^((?!(?:আমি|আমার|আমরা) )[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? অসুস্থ[,;।] [^,;?।]{0,40}(?:লিভ|ছুটি)) (?=(?:দেন|দিন|দাও|দিয়েন)[\\s.!।]*$)',
    ),
    '$1 লিখে ',
  ],
  // "Cutting ar sewing e koyjon", "কাটিং আর সেলাই মিলে কতজন লোক"
  [
    writtenSo(
      '^([\\p{L}\\p{M}]{3,}) (?:ar|o|and|আর|ও) ([\\p{L}\\p{M}]{3,}?)(?: ?(?:e|te|ে|য়ে|তে))?(?: (?:mile|মিলে))? (?:(?:mot|মোট) )?(?:koy|koto|কয়|কত) ?(?:jon|জন)(?: (?:lok|manush|ache|ase|kaj kore|লোক|মানুষ|আছে|কাজ করে))*[\\s?।]*$',
    ),
    'how many people in $1 and $2 together?',
  ],
  // "Approve Sumi's leave of the 16th"
  [/(?<=(?<!\p{L})leave )(?:of|for) (?=the \d{1,2}(?:st|nd|rd|th)(?!\p{L}))/giu, 'on '],
  // "Which days was I late since new year?"
  [/(?<!\p{L})since (?:the )?new year(?:['’]?s day)?(?!\p{L})/iu, 'since 1 january'],
  // "Ami robibar thakbo na, chuti den"
  [
    writtenSo(
      '^((?:ami |আমি )?[^,;।?]{2,30}?) (?:thakb?o?|থাকবো?) (?:na|না)[\\s,;।]+(?=(?:chh?uti|leave|ছুটি) (?:d|দ)[\\p{L}\\p{M}]+[\\s.!।]*$)',
    ),
    '$1 asbo na, ',
  ],
  // "Fire officer visit ta cancel, sombar ashbe": it is only another day
  [
    writtenSo(
      '^([^,;।?]{3,60}?)(?: ?(?:ta|টা))? (?:cancel|batil|ক্যান্সেল|বাতিল)(?: (?:hoise|hoyeche|হয়েছে))?[\\s,;।]+((?:[\\p{L}\\p{M}]+(?:bar|বার)|kal|porshu|কাল|পরশু)) (?:ash?be|hobe|আসবে|হবে)(?:n|ন)?[\\s.!।]*$',
    ),
    '$1 ta $2 e niye jao',
  ],
  // "Costs this year until October": until then is of that year anyway
  [/(?<!\p{L})this year (?=(?:until|till?|up to|before) )/iu, ''],
  // "Make a task for Priya - send the swatches": before what is to be written down, a dash is a colon.
  [
    writtenSo(
      `^((?:(?:please )?(?:(?:make|add|create|write|post|send)(?![\\p{L}\\p{M}])[^:]{0,30}?(?:task|item|to-?do|reminder|note|notice|message|comment)|tell|message|text|remind|ask)|[^:]{0,60}?(?:ekta|notun|একটা|নতুন) (?:task|kaj|টাস্ক|কাজ))(?![\\p{L}\\p{M}])[^:]{0,60}?) (?:-{1,2}|[–—]) (?=\\S)`,
    ),
    '$1: ',
  ],
  // "Rafiqul bhai re ekta task dao, generator er quotation ana": the order is no part of what is to be done. In "fire licence renew
  // korar jonno rafi ke ekta task dao, 15 jan er moddhe" that stands before it.
  [
    /(^(?:(?! (?:jonn?[oe]|জন্য(?:ে)?) ).)*(?<![\p{L}\p{M}])(?:task|টাস্ক)) (?:d(?:ao|aw|en|in|io|iyen)|add kor(?:o|en|un)|দাও|দেন|দিন)(?:\s*[,:;।–-]+\s*| je | যে )(?=\S)/iu,
    '$1: ',
  ],
  // "New task call the bank tomorrow"
  [
    /^(?:(?:a )?new task|to-?do) (?=\S+ \S)(?!(?:for|to|list|in|on|from|about|is|was|of|by)\b)(?!.*\?)/i,
    'add a task: ',
  ],
  // "How many are inside rn", "who's in atm", but not "where is the atm"
  [/(?<=\S )(?:rn|(?<!\b(?:an?|the|nearest) )atm)(?=[\s.?!]*$)/i, 'right now'],
  // "R osusthotar chuti?"
  [/^r(?= \S)/i, 'ar'],
  // "N monday", "& monday"
  [/^(?:(?:nd?|plus) |[&+] ?)(?=\S)/i, 'and '],
  // "Take phone korbo, number dao": him, where the rest is Bangla as well
  [
    /(?<=^|[,.;?] ?|\b(?:ami|amar|ekhon|aa?j|kal|ektu) )(?:take|oke|tare|onake)(?= (?!(?:\d|an?|the|my|me|it|this|that)\b)(?:.* )?(?:dao|den|din|bolo|bolen|janao|dekhao|pathao|korbo|korte|dibo|dite|lagbe|hobe|chai)\b)/gi,
    'unake',
  ],
  // "Golam Mostafa bhai er number ta den", "নূর ফ্যাশনের আপার নাম্বারটা দাও": whose it is, without how they are addressed
  [writtenSo(`(?<= er |ের |এর )${TITLED}${THEIR_NUMBER}`), ''],
  [
    writtenSo(
      `(?<=\\S )(?<!(?:^|[^\\p{L}\\p{M}])(?:[aou]mar|amader|tar|[ou]r|[uo]nar|boro|choto|mejo|আমার|আমাদের|তার|ওর|[উও]নার|বড়|ছোট|মেজো) )${TITLED}${THEIR_NUMBER}`,
    ),
    'er ',
  ],
  // "Azad didn't show up yesterday, book him again for Saturday 4pm", "আজাদ কাল আসেননি, শনিবার ৪টায় আবার মিটিং দাও": only the new one has a day
  [
    writtenSo(
      "^(?!(?:i|we|who|if)(?!\\p{L}))([^,;.?]{3,40}?) (?:did ?n['’]?t|did not|never) (?:come|show up|turn up)(?!\\p{L})[^,;.?]{0,30}[,;.] (?:(?:so|and|please|pls) )*(?:re-?book|re-?schedule|book|schedule|arrange) (?:(?:him|her|them|it|that|another (?:one|meeting)|a new (?:one|meeting))(?: again)?|(?:a )?new meeting(?: with (?:him|her|them))?) (?:for |on )?(?=\\S)",
    ),
    'book a meeting with $1 on ',
  ],
  [
    writtenSo(
      `^(?!(?:ami|amra|ke|আমি|আমরা|কে) )([^,;?]{3,40}?)(?: ?(?:er|r|এর|ের|র) (?:meeting|মিটিং) ?(?:ta|টা)?)?(?: (?:(?:g[ao]to ?)?kal(?:ke)?|aj(?:ke)?|meeting ?e|chh?ilo|silo|kintu|uni|s?h?e|(?:গত ?)?কাল(?:কে)?|আজ(?:কে)?|মিটিংয়ে|ছিলো?|কিন্তু|উনি|সে),?)* (?:ash?en? ?(?:nai|ni)|আসেন? ?(?:নাই|নি))[\\s,;.।]+(?:(?:tai|তাই) )?([^,;?]{3,40}?) (?:abar|notun kore|আবার|নতুন করে)(?: (?:ekta |একটা )?(?:meeting|মিটিং))? (?:d|rakh|kor|দ|রাখ|কর)[\\p{L}\\p{M}]+[\\s.!।]*$`,
    ),
    '$1 er sathe $2 meeting rakho',
  ],
  // "Dr. Mehedi can't make it on Saturday, move it to Monday same time"
  [
    /^(?!(?:i|we|you|s?he|they|who)\b)([^,;?]{3,40}?) (?:can['’]?t|cannot|won['’]?t) (?:make it|come|meet)(?: (?:on |this )?\p{L}+)?[,;.] (?:(?:so|please|pls|can you) )*(?:move|push|shift|reschedule) (?:it|the meeting|that) to ([^,;?]{3,25}?)(?:,? (?:at )?(?:the )?same time)?[\s.!?]*$/iu,
    'move the meeting with $1 to $2',
  ],
  // "Rebook Azad Rahman for Saturday 4pm"
  [
    /^(?:(?:please|pls) )?(?:re-?book (?!(?:the|an?|my|our|it|this|that)\b)([^,;?]{3,40}?)|book (?!(?:the|an?|my|our|it|this|that)\b)([^,;?]{3,40}?) again) (?:for|on) (?=\S)/iu,
    'book a meeting with $1$2 on ',
  ],
  // "ID card er kaj ta robibar shesh korte parbo na, mongolbar porjonto somoy lagbe": only the new day counts
  [
    writtenSo(
      '^(?:(?:ami|আমি) )?([^,;?।]{2,60}?)(?: ?(?:er|r|এর|ের|র) (?:kaj|task|কাজ|টাস্ক))? ?(?:ta|টা)?(?: (?:ami|amra|আমি|আমরা))?(?: [\\p{L}\\p{M}]{2,8}(?:bar|বার)(?:er|ের)?| aj(?:ke)?| kal(?:ke)?| আজ(?:কে)?| কাল(?:কে)?)?(?: (?:moddhe|মধ্যে))?',
      ' (?:sh?esh|done|শেষ|ডান) (?:korte par[bv]o|kora jabe|hobe|করতে পারবো?|করা যাবে|হবে) (?:na|না)(?: [^ ,;।]{2,12})?[\\s,;.।]+([^,;?।]{3,20}?)(?: (?:porjonto|obdi|পর্যন্ত|e|te|এ|তে))?(?: (?:ektu |aro |একটু |আরও? )?(?:sh?omoy|time|সময়|টাইম))? (?:lagbe|hobe|dorkar|dao|den|chai|লাগবে|হবে|দরকার|দাও|দেন|চাই)[\\s.!।]*$',
    ),
    '$1 er kaj ta $2 e niye jao',
  ],
  // "I can't finish the costing by Sunday, I need until Tuesday"
  [
    /^(?:sorry[\s,]+)?(?:i|we) (?:can['’]?t|cannot|won['’]?t|will not)(?: be able to)? (?:finish|complete|do) ([^,;.?]{2,60}?)(?: (?:by|on|before|until) [^,;.?]{3,15}| today| tomorrow| in time| on time)?[,;.] (?:(?:so|but|and|please|pls|i|we|i['’]?ll|will) )*(?:need|want|give me|have)(?: (?:it|more|some|extra|time))* (?:until|till|to) (?=\S)/iu,
    'move $1 to ',
  ],
  // "When did Babul begin with the marker?" asks for nobody's first day
  [
    /^when did (?!(?:i|we|you) )\p{L}+ (?:start|begin) (?:with|on|working on|to work on) the (?!(?:line|team|job|shift|floor|company)\b)([^,;?]{3,40})\??$/iu,
    'when does the $1 begin?',
  ],
  // "Give Shirin my task with the needles while I'm away"
  [
    /^((?:please |pls |can you )?)give (?!(?:me|us|him|her|them|everybody)\b)(\p{L}+) (?=my|the)((?:my|the) (?:\p{L}+ ){0,3}(?:task|item|job)(?: (?:with|for|about|of|on) [^,;.?]{3,40}?)?)(?: (?:while|when) i[’']?(?:m| am) [^,;.?]{3,20})?[\s.!]*$/iu,
    '$1give $3 to $2',
  ],
  // "Na, Shirin re"
  [/^((?:na+h?|no|ar)[\s,]+\p{L}+(?: \p{L}+)?) re(?=[\s.!]*$)/iu, '$1 ke'],
  // "PRO-9 ta Nila ke dao" names no hour and no amount.
  [/(?<=(?<![\p{L}\p{N}-])[a-z][a-z\d]*-\d{1,9}) ?(?:ta|ti|টা|টি)(?![\p{L}\p{M}])/giu, ''],
  // "Kar kar overtime beshi chilo, top 5 dao": such lists begin with those who have most.
  [
    /(?<=\S)\s*[,.;]\s*(?:(?:give|show)(?: me)? )?(?:the )?top (?:\d{1,2}|three|five|ten)(?: (?:dao|den|din|dekhao|dekhan|bolo|bolen|please|pls))?[^\p{L}\p{N}]*$/iu,
    '',
  ],
  // "Make it Wednesday too" is one more day, and no other one.
  [
    /^(?:and |please )*(?:make (?:it|that)|add|include|take) (?:on )?(?=(?:next |this )?(?:\p{L}{3,6}day|to?morrow) (?:too|also|as well)[\s.!]*$)/iu,
    '',
  ],
  // "Same for Hasina and Moriom"
  [
    /^(?:(?:and|please|pls|do) )*(?:the )?same (?:thing )?(?:(?:goes )?for|with|to) (?!(?:me|you|it|that|this)\b)([\p{L}\p{M}\p{N}., &]{2,60}?)(?: (?:too|also|as well|please|pls))*[\s.!]*$/iu,
    'and $1',
  ],
  // "Send it to Moriom too"
  [
    /^(?:(?:yes|ok|and|please|pls)[\s,]+)*(?:send|write|say|tell|give) (?:it|that|this)(?: message)? to (?!(?:me|you|it|that|this)\b)([\p{L}\p{M}., &]{2,60}?)(?:,? (?:too|also|as well))(?: (?:please|pls))?[\s.!]*$/iu,
    'and $1',
  ],
  // "Hasinar jonno o same", "হাসিনারও একই"
  [
    writtenSo(
      '^(?:(?:ar|আর) )?([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?)(?:e?r|ের|র)(?: ?(?:jonn?[eo]|ta|জন্য|টা))?(?: ?(?:o|ও))? (?:same|ek(?:o?i|[oi])|সেম|একই)(?: (?:kaj|kotha|kor\\S*|কাজ|কথা|কর\\S*))*[\\s.!।]*$',
    ),
    'and $1',
  ],
  // "Hasina too", "Hasina o", "হাসিনাকেও" go on like "and Hasina".
  [
    /^(?:(?:and|ar|আর) )?(?!(?:me|i|you|thanks?|same)\b)([\p{L}\p{M}]+(?: [\p{L}\p{M}]+){0,2}?)(?: (?:too|also|as well|(?:ke )?o|keo|(?:কে )?ও)|কেও)[\s.!।]*$/iu,
    'and $1',
  ],
  // "সোমবারও", and after "kal ashbo na" also "porshu o na"
  [
    writtenSo(
      '^(?:(?:and|ar|আর) )?((?:\\S{1,9} )?(?:\\S+(?:bar|বার)|(?:aa?j|kal|আজ|কাল)(?:ke|কে)?|porshu|পরশু|to?morrow|\\p{L}+day)) ?(?:o|ও)(?: (?:na|না|lagbe|লাগবে))?[\\s.!।]*$',
    ),
    'and $1',
  ],
  // "The 4th too", "4 tarikh o", "৪ তারিখেও"
  [
    writtenSo(
      '^(?:(?:and|ar|আর) )?((?:(?:on|the) )*[\\d০-৯]{1,2} ?(?:st|nd|rd|th|tarikh|তারিখ))(?:e|ে)? ?(?:too|also|as well|o|ও)(?: lagbe| লাগবে)?[\\s.!।]*$',
    ),
    'and $1',
  ],
  // "Shirin's one as well"
  [/^(?:and )?(\p{L}+)'s(?: (?:one|leave|request))? (?:too|also|as well)[\s.!]*$/iu, 'and $1'],
  // "Who can approve my leave?" asks for no list of what waits.
  [/^(?:and )?who (?:can|may|will|should|must|has to|needs to) approve (?=(?:my|our) )/i, 'who approves '],
  // "Can you tell me who is late?", "age bolo ke late"
  [
    /^(?:(?:hey|hi|hello|vexo|please|pls|plz|ok|but|first)[\s,]+)*(?:(?:age|আগে) (?:amake |আমাকে )?(?:bol[oe]n?|bolun|বলো|বলেন|বলুন)|i (?:just )?(?:need|want|would like|wanna) (?:to )?know|do (?:you|u) know|(?:(?:can|could|would|will) (?:you|u) )?(?:please )?(?:tell me|let me know|show me(?= (?:who|what|when|which|how)\b))) (?:about )?/i,
    '',
  ],
  // "How much was that in September?"
  [/^(?:and )?how (?:much|many) (?:was|were) (?:that|it|this|those) (?=(?:in|on|for|last) )/i, 'and '],
  // "Who else is off tomorrow?": the list has them all.
  [
    /^(?:and |so )?who else (?=(?:is|are|was|were|will be) (?:also )?(?:off|out|away|absent|late|on leave|here|working|missing|sick)(?!\p{L}))/iu,
    'who ',
  ],
  // "How many of my team are in on Saturday?" is asked before that day.
  [/^((?:who|how many)(?: \S+){0,4}?) (?:is|are) in(?= on \S)/i, '$1 will be in'],
  // "What am I late on?" asks for work, and "am I late?" for this morning.
  [
    /^(?:what am i (?:late|behind) (?:on|with)|am i (?:late|behind) (?:on|with) (?:any(?:thing)?|some(?:thing)?)(?: (?:work|tasks?))?)(?=[^\p{L}]*$)/iu,
    'which of my tasks are late',
  ],
  // After a list of people, "anyone from merchandising?"
  [
    /^(?:and |so )?(?:(?:is|are|was|were) )?any ?(?:one|body) (?:else )?from (?:the )?(?=\p{L}+(?: \p{L}+)?[^\p{L}\p{N}]*$)/iu,
    'and in ',
  ],
  // "What leave do I have coming up?" asks for no hours.
  [
    /^(?:(?:what|which) (?:leaves?|days? off|time off) (?:do i have|have i(?: got)?)|(?:do i have|have i(?: got)?) any (?:leaves?|days? off|time off)) (?:coming(?: up)?|ahead|upcoming|booked|planned)(?=[^\p{L}\p{N}]*$)/iu,
    'which leave have I asked for',
  ],
  // "Remind me @3"
  [/(?<=\s)@ ?(?=\d)/gu, 'at '],
  // "Aj k k late"
  [/\bk k\b/gi, 'ke ke'],
  // "Remind me sat mornign to check the fabric"
  [
    /(?<=\b(?:\p{L}{3,6}day|sat|sun|mon|tues?|wed|thur?s?|fri|to?morrow|tmrw|tom|this) )\p{L}{5,10}(?!\p{L})/iu,
    typed => PARTS.find(part => isSlip(typed.toLowerCase(), part)) ?? typed,
  ],
  // "Remind me tmrw 9 call buyer"
  [
    writtenSo(
      String.raw`^(?:please |pls |plz )?remind me (?!to )(?:${ON_DAY}(?: (?:at )?${AT_TIME})?|(?:at ${AT_TIME}|\d{1,2}(?:[:.]\d\d)? ?[ap]m)(?: ${ON_DAY})?)(?= (?!the \d|(?:to(?:day|morrow)?|about|that|of|for|at|in|on|by|and|or|if|when|who|what|where|which|how|why|every|before|after|again|please|pls|morning|noon|afternoon|evening|night|[ap]m)\b)\p{L})`,
    ),
    '$& to',
  ],
  // "I want to talk to Tanvir tomorrow": on a day, that is a meeting
  [
    /^(i (?:want|need|have|would like) to )(?:talk|speak) (?:to|with) (?=(?!(?:the|an?|my|our|his|her|their) )\p{L}+(?: \p{L}+)? (?:on |next )?(?:to?morrow|tmrw|today|\p{L}{3,6}day)(?!\p{L}))/iu,
    '$1meet ',
  ],
  // "I want to go home" asks for no page
  [/^(i (?:want|need|have) to go home)[^\p{L}\p{N}]*$/iu, '$1 now'],
  // "Can I take Sunday off?" is how most people ask for it; what is prepared waits for their yes.
  [
    /^(?:can|cn|could|may) i (?:please )?(?=(?:take|ha?ve?|get|go on)\b(?:(?!\b(?:when|while|if|during|and(?! (?:\d|the \d|\w+day\b|tomorrow))|without|my (?:phone|shoes?|mask|helmet))\b).)*\b(?:off|leave)\b(?:[^\p{L}]*$|[,.;]|[^\p{L}]*(?:today|tomorrow|on|next|this|from)\b))/iu,
    'I want to ',
  ],
  // "Kal casual leave den": said in Bangla, whatever the word
  [/\bleave(?= (?:diye )?(?:den|din|da[ow]|dey?o)[\s.!]*$)/i, 'chuti'],
  // "Overlock machine ta nosto, mizanur bhai re kaj ta den ajkei jeno dekhe": by when, and not what the work is
  [
    writtenSo(
      `(?<=[,;।] ?)([\\p{L}\\p{M}]+(?: ${TITLED})? ?(?:ke|re|কে|রে) (?:kaj|task|কাজ|টাস্ক) ?(?:ta|টা)? (?:d|দ)[\\p{L}\\p{M}]+)[\\s,;।]+${DAY_SAID}(?:i|ই)?(?: (?:jeno|jano|যেনো?) (?:[\\p{L}\\p{M}]+ ?){1,3})?[\\s.!।]*$`,
    ),
    typed => {
      const day = new RegExp(DAY_SAID.normalize('NFKC'), 'giu')
      const [by = ''] = typed.match(day)?.slice(-1) ?? []
      return `${by} ${typed.slice(0, typed.lastIndexOf(by)).replace(/[\s,;।]+$/u, '')}`
    },
  ],
  // "The overlock machine is broken, give it to Mizanur to check today": that is new work, and no item with a machine in its title
  [
    /^((?:the |our )?[^,;.?]{3,50} (?:is|are|has|got) (?:broken|damaged|leaking|jammed|not working|out of order|stuck|broken down))[,;.]? (?:and |so |please |pls )*(?:give|assign|pass) (?:it|this|that) to (\p{L}+(?: (?:bh?ai|vai|apa|apu))?)(?: to (?:check|fix|repair|look at|see)(?: it)?)?(?= (?:today|tomorrow|by|on)(?!\p{L})|[\s.!]*$)/iu,
    '$1, make it a task for $2',
  ],
  // "Kalke amar hajira uthe nai keno, ami to ashchilam": whether it is there comes before any reason
  [
    writtenSo(
      '^((?:[\\p{L}\\p{M}\\d]+ ){0,2})(?:amar|আমার) ((?:[\\p{L}\\p{M}\\d]+ ){0,2})(?:hajira|attendance|punch|হাজিরা|পাঞ্চ) ?(?:ta|টা)? (?:(?:keno|কেন) )?(?:u?othe|uthe|uth[ei]|ওঠে|উঠে) ?(?:nai|ni|na|নাই|নি|না)(?: (?:keno|কেন))?(?<=(?:keno|কেন).*)(?:[\\s,;.?।]+(?:ami|আমি) (?:to |তো )?(?:[\\p{L}\\p{M}]+ ){0,3}[\\p{L}\\p{M}]+)?[\\s?.!।]*$',
    ),
    '$1amar $2hajira ki uthse?',
  ],
  [
    /^why (?:is|was|isn['’]?t|wasn['’]?t) (?:my )?(?:attendance|check-?in|punch) (?:of |for )?((?:\p{L}+ ){0,2})(?:not )?(?:missing|there|recorded|showing|counted|marked)(?: ((?:on )?\p{L}+(?: \p{L}+)?))?(?:[\s,;.?]+(?:but )?i (?:was|came|did)[^.?]{0,40})?[\s?.!]*$/iu,
    'was I marked present $1$2?',
  ],
  // "Shorir kharap, chuti likhe den", "put me down for leave": whoever writes somebody else's names them
  [
    writtenSo(
      '(?<=(?:^|[,;.।] ?|(?:amar|ekta|আমার|একটা) )(?:(?:sick|casual|সিক|ক্যাজুয়াল) )?(?:chh?uti|leave|ছুটি|লিভ) )(?:likhe|tule|boshiye|লিখে|তুলে|বসিয়ে) (?=(?:d|rakh|দ|রাখ)[\\p{L}\\p{M}]+[\\s.!।]*$)',
    ),
    '',
  ],
  [
    /(?<=^|[,;.] ?|and )(?:please )?(?:put|mark|write) me (?:down )?(?:for|on|as on) (?=(?:\w+ )?leave[^\p{L}]*$)/iu,
    'I need ',
  ],
  // "Amar chuti ta ke approve korbe?"
  [/(?<![\p{L}\p{M}])(chh?uti|ছুটি) ?(?:ta|টা)(?![\p{L}\p{M}])/iu, '$1'],
  // "2 din lagbe mone hoy"
  [/(?<!\s)\s+(?:mone hoy|মনে হয়|i think|i guess)[\s.!।]*$/iu, ''],
  // "Ami ki robibar chuti nite pari?"
  [/^(?:ami|আমি) (?:ki|কি) (.{2,40}) (chuti|ছুটি) (?:nite|নিতে) (?:par\w+|পার\S+)[^\p{L}]*$/iu, '$1 $2 chai'],
  // "Sumi leave not ok"
  [
    /^(?!(?:my|the|any|no|sick|casual|earned|annual)(?!\p{L}))(\p{L}+?)(?:'s)? (?:leave|chh?uti) (?:is )?(?:no|not (?:ok|okay|possible|approved))[\s.!]*$/iu,
    "decline $1's leave",
  ],
  // "Give the costing to Imran, I'm on leave on Sunday", "costing ta imran ke den, ami robibar chutite": why is no part of his name
  [
    writtenSo(
      "^((?:(?:please|pls|can you) )*(?:give|assign|hand over|hand|pass|transfer|reassign) (?!leave|[^:]*:)\\S[^?]{1,80}? to [\\p{L}.]+(?: [\\p{L}.]+)??)[\\s,;.–-]+(?:(?:as|because|since|coz|cuz) )?(?:i['’]?m|i am|i['’]?ll be|i will be) (?:on (?:sick |casual )?leave|off|away|out|sick|ill|busy|not (?:in|here|there|coming))(?: [^,;.?]{2,30})?[\\s.!]*$|",
      '^([^:?]{3,80}? (?:ke|কে) (?:d(?:ao|en|in|iyen)|(?:diye |দিয়ে )?d(?:en|ao)|দাও|দেন|দিন|দিয়ে দ(?:াও|েন|িন)))[\\s,;।]+(?:karon |কারণ )?(?:ami|আমি) (?:[\\p{L}\\p{M}\\d]+ ){0,3}?(?:chh?utite|ছুটিতে)(?: (?:thakbo?|achh?i|asi|থাকবো?|আছি))?[\\s.!।]*$',
    ),
    '$1$2',
  ],
  // "Put MER-8 under Priya, Rakib has the vessel", "MER-7 er tarikh 10 koro"
  [KEYED, asKeyedWish],
  // "Amar 16 tarikh er chuti bad den"
  [
    writtenSo(
      '(?<=(?:chh?uti|leave|ছুটি)(?: ?(?:ta|টা))?) (?:bad|baad|বাদ) (?=(?:diye |দিয়ে )?(?:d|দ)[\\p{L}\\p{M}]+)',
    ),
    ' batil kore ',
  ],
  // "Add a task to service the generator, and tell Mizanur to do it": it is his
  [
    /^((?:(?:please|pls) )*(?:make|add|create) (?:an? )?(?:new )?(?:task|item|to-?do))(?: to |: ?)([^:?]{3,120}?),? and (?:tell|ask|get|let) (\p{L}+(?: (?!(?:to|if|do)(?!\p{L}))\p{L}+)?) (?:(?:to )?(?:do|take care of|handle)|if (?:s?he|they) can do) (?:it|this|that)(?=(?: (?:on |by |this |next )*\p{L}+)?[\s.!]*$)/iu,
    '$1 for $3: $2',
  ],
  // "Add a task to call the mill tomorrow and remind me about it in the afternoon": the task is what reminds them
  [
    /^((?:(?:please|pls) )*(?:make|add|create) (?:an? )?(?:new )?(?:task|item|to-?do)[^?]{5,160}?),? and remind me (?:about|of) (?:it|this|that)(?!\p{L})/iu,
    '$1',
  ],
  // "… and tell her to finish today", "ar oke bolo aj e shesh korte": that is by when, which whoever gets it sees there
  [
    /^((?:(?:please|pls) )*(?:make|add|create|give) [^?]{3,160}?(?<=(?<!\p{L})(?:task|item|to-?do)(?!\p{L})[^?]{3,160}?)),? and (?:tell|ask) (?:\p{L}+) to (?:finish|do|complete)(?: it| this| that)? (?:by |on |before )?(today|tomorrow|(?:next )?\p{L}{3,6}day)[\s.!]*$/iu,
    '$1 by $2',
  ],
  [
    writtenSo(
      '^([^?]{3,160}?(?:task|kaj|টাস্ক|কাজ)[^?]{5,160}?),? (?:ar|r|আর) (?:[\\p{L}\\p{M}]+ ?(?:ke|কে) |oke |take |ওকে |তাকে )?(?:bolo|bolen|bole d(?:ao|en|in)|বলো|বলেন|বলে দ(?:াও|েন|িন)) (?:je |যে )?',
      '(aj(?:ke)?|kal(?:ke)?|\\p{L}{3,}bar|আজ(?:কে)?|কাল(?:কে)?|[\\p{L}\\p{M}]{2,}বার)(?:er|ের| er| e|ে|ই)?(?: (?:moddhe|modhe|মধ্যে))? (?:(?:sh?esh|শেষ) (?:kor|কর)[\\p{L}\\p{M}]+|chai|lagbe|চাই|লাগবে)[\\s.!।]*$',
    ),
    '$1, $2er moddhe',
  ],
  // "Priya ke dao eta"
  [
    writtenSo(
      '^([\\p{L}\\p{M}. ]{2,40} ?(?:ke|কে) (?:(?:diye|দিয়ে) )?(?:d(?:ao|en|in)|দ(?:াও|েন|িন))) ([eo]i?ta|kaj ?ta|[এও]ই?টা|কাজটা)[\\s.!।]*$',
    ),
    '$2 $1',
  ],
  // "সোশ্যাল অডিটের আর কয়টা কাজ বাকি": the same without আর
  [writtenSo('(?<=\\S(?:র|ের) )আর (?=(?:কয়|কত) ?(?:টা|টি|গুলো)? কাজ )'), ''],
  // "কস্টিং কি হয়ে গেছে?"
  [writtenSo('(?<=\\S )(?:কি|কী) হয়ে গ(?:ে|িয়ে)ছে(?=[\\s?।]*$)'), 'হয়েছে'.normalize('NFKC')],
  // "Wish everybody a happy new year from me"
  [
    /^(?:(?:please|pls|can you|could you) )*wish (?:everybody|everyone|all(?: of (?:them|us))?|the whole (?:company|factory)) (?:an? )?(\S.{2,60}?)(?: from (?:me|us|all of us))?[\s.!]*$/i,
    'tell everybody: $1',
  ],
  // "Ami ki dekhte pari or beton" is about hers: only who looks is “ami”.
  [
    writtenSo(
      '^(?:ami|আমি) (?:ki |কি )?(?:dekhte|দেখতে) (?:pari|parbo|পারি|পারবো?) (?:ki |কি )?(\\S.{1,40} (?:beton|বেতন))[^\\p{L}\\p{M}\\p{N}]*$',
    ),
    '$1 koto',
  ],
  [
    writtenSo(
      '^(?:ami|আমি) (?:ki |কি )?(\\S.{2,60}?) (?:dekhte|দেখতে) (?:pari|parbo|পারি|পারবো?)(?: (?:ki|na|কি|না))?[^\\p{L}\\p{M}\\p{N}]*$',
    ),
    '$1',
  ],
  // "In the Nordhem project, add a task for Rakib to …"
  [
    /^(?:in|on|for|under) (?:the )?([^,:;?]{2,60}? project),? (?:please )?((?:add|create|make|put) (?:an? )?(?:new )?(?:task|item|to-?do))(?=[ :,])/iu,
    '$2 in the $1',
  ],
  // "Post an update there, on track, the size set goes out tomorrow"
  [
    /^((?:(?:please|pls|ok|and)[\s,]+)*(?:post|write|add|put) an? (?:(?:new|short|project|status) )?update) (?:there|(?:on|for) (?:it|that|this))(?:[,;.] ?| (?:saying|that) )(?=\S+ \S)/iu,
    '$1 on it: ',
  ],
  // "Are Nusrat, Rubel and Mizan all in today?"
  [
    /^((?:are|were|will) [^?]{3,80}? (?:and|&) \p{L}+(?: \p{L}+)?) (?:all|both)(?= (?:be )?(?:in|here|there|off|at|on|away|present|working|late|coming)(?!\p{L}))/iu,
    '$1',
  ],
  // "Ok take bolo dupure ashte", "ar oke likhe dio …"
  [
    writtenSo(
      '^(?:ok|okay|ac+h?a|and|ar|r|আচ্ছা|আর)[\\s,]+(?=(?:take|oke|[uo]nake|তাকে|ওকে|উনাকে|ওনাকে) (?:bol|jan|jig|likh|বল|জানা|জিজ্ঞ|লিখ))',
    ),
    '',
  ],
  // "Tell Tasnim to do that by Sunday" says more than “by Sunday”
  [
    /^((?:(?:please|pls|ok|and|then)[\s,]+)*(?:tell|ask|remind|message) [^,;:]{2,30}? to \p{L}+) that(?= (?:by|before|on|at|today|tomorrow|now|first|soon|this|next)(?!\p{L})|[^\p{L}]*$)/iu,
    '$1 it',
  ],
  // "I'll need till Tuesday for PRO-6, the electrician is only here on Monday"
  [
    new RegExp(
      `^(?:(?:i|we)(?:['’]?ll| will)? )?need (?:until|till) ([^,;?]{3,20}?) (?:for|to finish|to do) (${CODE})(?:[,;.] .*)?$`,
      'iu',
    ),
    'make $2 due $1',
  ],
  // "Started on PRO-1 this morning"
  [
    new RegExp(
      `^(?:(?:i|we)(?:['’]?ve| have)? )?(?:just |now )?(?:started|begun|began)(?: (?:on|with|working on))? (${CODE})(?: (?:today|now|this morning))?[.!\\s]*$`,
      'iu',
    ),
    'mark $1 as started',
  ],
  // "Are Nusrat, Rubel and Mizan all in today?" asks for each of them
  [
    /^((?:are|were|will) [^?;]{2,80}? (?:and|n|&) \p{L}+(?: \p{L}+)?) (?:all|both) (?=(?:be )?(?:in|here|present|off|away|late|absent|on leave|at work|working|coming)(?!\p{L}))/iu,
    '$1 ',
  ],
  // "How many calls did each of them make?"
  [
    /^((?:(?:and|so) )?(?:how|what|when|where|why)(?!\p{L})[^,;?]{0,60}? (?:did|do|have|had|are|were|will|can)) (?:each|both|all) of (?:them|those|these)(?=\s)/iu,
    '$1 they',
  ],
  [
    /^((?:(?:and|so) )?(?:how|what|when|where|why)(?!\p{L})[^,;?]{0,60}?) (?:does|has) (?:each|every one) of (?:them|those|these)(?=\s)/iu,
    '$1 do they',
  ],
  // "When did Moriom leave on Tuesday?" asks for no leave of hers
  [
    /^((?:(?:and|so) )?(?:when|what time|at what time) did (?!i )[\p{L}.]+(?: [\p{L}.]+)?) leave(?= (?:on|yesterday|last|this) )/iu,
    '$1 go home',
  ],
  // "And who covers for each of them?", "how many did she win in the same week?"
  [/^((?:(?:and|so) )?who(?!\p{L})[^,;?]{0,40}? for) each of (?=(?:them|those|these)(?!\p{L}))/iu, '$1 '],
  [
    /^((?:(?:and|so) )?(?:how|what|who|which|when|did|was|were)(?!\p{L})[^,;]{3,80}?) (?:(?:in|on|during|at|for) )?the same (?:day|week|month|quarter|year|time|period)(?=[^\p{L}\p{N}]*$)/iu,
    '$1 then',
  ],
  // "And can we pay the wages of January from what is in the bank now?" says all that it asks
  [
    /^(?:and|so|also)[\s,]+(?=(?:can|could|do|does|did|is|are|will|has|have) (?!(?:it|that|this|they|those|these|he|she) )(?:\S+ ){8,}\S+$)(?!.* (?:it|that|this|they|them|those|these|he|she|him|her|his|their|there|then)(?!\p{L}))/iu,
    '',
  ],
  // "Take all leads from Fahim and give them to Tasnim"
  [
    /^((?:(?:please|pls|and|ok)[\s,]+)*)take (?:all |of |the )*(leads|tasks|items|work) (?:away |back )?from (\p{L}+(?: \p{L}+)?),? and (?:give|hand|pass|assign) (?:(?:it|them|that|those|all) )*(?:over )?to (?=\p{L})/iu,
    "$1give all $3's $2 to ",
  ],
  // "Take Anando Kids from Fahim and give it to Tasnim": he has it until now
  [
    /^((?:(?:please|pls|and|ok)[\s,]+)*)take ([^,;?]{2,60}?) (?:away |back )?from \p{L}+(?: \p{L}+)?,? and (?:give|hand|pass|assign) (?:(?:it|them|that|those) )?(?:over )?to (?=\p{L})/iu,
    '$1give $2 to ',
  ],
  // "Put Asif back on hold"
  [/^((?:(?:please|pls|no|actually|and|ok)[\s,]+)*put \p{L}+(?: \p{L}+)?) back (?=on hold)/iu, '$1 '],
]

function withoutHow(said: string, at: number, text: string) {
  return WANTS_IT.test(text.slice(0, at)) ? '' : said
}
const WANTS_IT = /(?<![\p{L}\p{M}])(?:(?:lagbe|dorkar|chai|লাগবে|দরকার|চাই)$|i (?:need|want) )/iu

const PARTS = ['morning', 'afternoon', 'evening']
