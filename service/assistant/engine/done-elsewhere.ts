/*
 * Holds a message against an ordered table of patterns and gives back the ready answer of the
 * first that fits, or undefined where none does. The answer says what isn't done here and often
 * where it is done instead; nothing is changed or sent on the way. The patterns are put together
 * once, when the module loads, from the string pieces above the table, so a change to one piece
 * reaches each entry that uses it. The text is tested as it comes: whoever calls this has to hand
 * it over in NFKC, or Bangla spellings may not match.
 */
import type { ReadCall } from '../../kernel/call'
import { lackOfPage } from '../pages'
import { KE_BOLO } from './reading/ke-bolo'
import { writtenSo } from './reading/written-so'

/** What sounds like a wish for something else that can be done here, and is done on a page. */
export async function doneElsewhere(call: Pick<ReadCall, 'ask'>, text: string) {
  // The first fitting entry wins, so order counts wherever two patterns could take the same
  // sentence. The empty array leaves all three parts undefined, which makes the function return
  // undefined.
  const [, answer, withoutRequests] = ELSEWHERE.find(([wish]) => wish.test(text)) ?? []
  // Only an entry with a second answer costs a call to `ask`; the check stops before it for the
  // others. The second answer is given where `lackOfPage` reports something for the approvals
  // page, so that nobody is sent to a page they lack. If `ask` fails, so does this function.
  return withoutRequests && lackOfPage('time.approvals', await call.ask('boot')) ? withoutRequests : answer
}

const NO_REQUESTS =
  'I changed nothing, as no requests come to you. Whoever leads the one who asks says yes or no to it.'

const IN_HOURS = 'in (?:an?|half an|\\d+|two|three) (?:min(?:ute)?s?|hours?)'
/**
 * The same in Bangla, where the word for “after” follows the unit: “1 ghonta por” is read as 1,
 * “ghonta”, “por”. Digits of both scripts are taken.
 */
const HOURS_ON =
  '(?:[\\d০-৯]{1,3}|ek|dui|adha?|এক|দুই|আধা?) ?(?:gh?[ao]nta|min(?:ute)?|ঘণ্টা|ঘন্টা|মিনিট) (?:pore?|পরে?)'
/**
 * One time, then any number of closer ones, so that “on sunday morning” and “tomorrow at 5 pm” are
 * taken whole. It has no anchor: the patterns around it decide where the time must stand. In “at 5
 * tell my team to go home” it takes “at 5”, and the order to tell has to follow at once.
 */
const LATER =
  '(?:(?:at \\d[\\d:.]*(?: ?[ap]m)?|(?:on |next )?(?:sun|mon|tues|wednes|thurs|fri|satur)day|tomorrow|tonight|later|next week|in (?:an?|\\d+) (?:min(?:ute)?s?|hours?))(?: (?:morning|afternoon|evening|today|at \\d[\\d:.]*(?: ?[ap]m)?))*)'

/**
 * May match nothing, and brings its own space at the end, so the verb follows it directly without
 * another space in the pattern.
 */
const PLEASE = '(?:(?:please|pls|can you|could you) )*'
/**
 * A letter, one to five more letters or digits, a hyphen and a number: “mer-5” fits, “a-5”
 * doesn't. Capitals fit through the `i` flag of the pattern it is put into.
 */
const CODE = '[a-z][a-z\\d]{1,5}-\\d+'
const PRIORITY = '(?:priority|prayority|প্রায়োরিটি|অগ্রাধিকার)'
/**
 * The verb that ends an order, with a helper after it if there is one: “koro”, “kore dao”.
 * “korse”, which tells what somebody did, fits none of the endings, so a question with it isn't
 * taken for an order.
 */
const DO_IT =
  '(?:d(?:ao|en|in|iyo)|kor(?:o|en|un|e|te)|rakh(?:o|en|un)|দ(?:াও|েন|িন|িও)|কর(?:ো|েন|ুন|ে|তে)?|রাখ(?:ো|েন|ুন)?)(?: (?:d|chai|hobe|দ|চাই|হবে)[\\p{L}\\p{M}]*)?'
const KIND_OF_LEAVE = '(?:casual|sick|medical|earned|annual)'
/**
 * A word such as “more” or “extra” is required, with the number on either side of it: “2 more days
 * of”, “another 2 days of”. That keeps “give shirin her leave” out. The pattern that uses it must
 * end on “leave”, so “2 more days of casual leave from sunday” is left alone as well.
 */
const DAYS_MORE =
  '(?:(?:\\d{1,2}|an?|one|two|three|four|five|some|a few) )?(?:more|extra|additional|another)(?: \\d{1,2})?(?: days?(?: of)?)?'
/**
 * “urgent” is kept apart, as it says enough by itself: “make mer-5 urgent” fits, while “make mer-5
 * high” needs “priority” behind it.
 */
const HOW_URGENT = '(?:high(?:est)?|normal|medium|low(?:est)?)'

/**
 * Counts only together with a word for the job, before or after it, so the deadline of a work item
 * doesn't get the answer about jobs.
 */
const LAST_DAY = '(?:(?:application )?deadline|(?:closing|last) da(?:te|y))'
const JOB = '(?:job(?: post)?|post|position|vacancy|circular)'

/**
 * Patterns for English orders are tied to the start of the message, and several Bangla ones to its
 * end, where the verb stands; loosening either would catch questions and titles that merely
 * contain the words. Those built here carry `i` and `u` but no `g`: the table is shared by all
 * calls, and with `g` a `test` would go on from where the last match ended. The third part is for
 * whoever has no approvals page, and only the entries that turn something down have it.
 */
const ELSEWHERE: [wish: RegExp, answer: string, withoutRequests?: string][] = [
  // "extend the deadline of the accounts officer job by a week" is about no work item
  [
    new RegExp(
      `^(?:(?:please|pls|(?:can|could) (?:yo)?u) )*(?:extend|move|change|push|set|put off) (?:the )?(?:${[
        `${LAST_DAY} (?:for|of) (?:the )?[^,;:]{2,50}? ${JOB}`,
        `[\\p{L} ]{2,40}? ${JOB}(?:['’]s)? ${LAST_DAY}`,
      ].join('|')})(?!\\p{L})`,
      'iu',
    ),
    'I changed nothing. Until when a job takes applications is set in the job itself, under “Applications close”: open it in Jobs.',
  ],
  // deletes no work called “Answer the comments”
  [
    writtenSo(
      `^${PLEASE}(?:delete|remove|erase|edit|correct|change|take (?:back|down)) (?:(?:the|my|that|this|a|an|all|his|her|their|[\\p{L}]{2,20}['’]s) )?(?:(?:last|latest|first|own|old|wrong) )?comments?(?!\\p{L}| (?:task|item|work|job|thing)(?!\\p{L}))`,
      '|(?<![\\p{L}\\p{M}])(?:comment|কমেন্ট|মন্তব্য) ?(?:ta|ti|gul[ao]|টা|টি|গুল[োা])? (?:delete|remove|edit|much?h?e|baa?d|ডিলিট|রিমুভ|এডিট|মুছে|বাদ)(?: (?:kor|d|fel|কর|দ|ফেল)[\\p{L}\\p{M}]*)+[^\\p{L}\\p{M}]*$',
    ),
    'I don’t change comments. Open what yours stands on: “Edit” and “Delete” are beside it there.',
  ],
  // turns no applicant down
  [
    new RegExp(
      [
        "^(?:please |pls )?(?:reject|decline|refuse) (?:it[\\s.!]*$|(?:the|this|that|[\\p{L}. ]{2,40}['’]s) (?:request|correction)(?:[\\s.!]*$|[,;] ))",
        '^(?:[\\p{L}\\p{M}]+ ){0,2}?[\\p{L}\\p{M}]+(?: ?(?:er|r|এর|র)|ের) (?:request|রিকোয়েস্ট|অনুরোধ) ?(?:ta |টা )?(?:na|reject|batil|না|রিজেক্ট|বাতিল) (?:kor|কর)',
      ]
        .join('|')
        .normalize('NFKC'),
      'iu',
    ),
    'I changed nothing. Say no to a request in Approvals, where it stands; for leave, tell me whose and why.',
    NO_REQUESTS,
  ],
  // nor do these
  [
    /^(?:(?:please|pls|(?:can|could) (?:yo)?u) )*(?:reject|decline|refuse|turn down) (?:[^\s,]+ ){0,3}?(?:quot(?:e|ation)s?|(?:purchase |work )?orders?|pos?|budgets?|time ?sheets?|samples?|designs?|meetings?|invitations?)(?:[\s.!]*$| (?:of|from|for|by|with) )/iu,
    'I changed nothing, as I don’t know how to turn that down. If it waits for your answer, it stands in Approvals: say no to it there.',
    NO_REQUESTS,
  ],
  // writes to Hasina neither that her husband should call, nor to him
  [
    new RegExp(
      [
        "^(?:(?:please|pls) )?(?:tell|ask|message|msg|text|inform|remind|write to) (?:my|[\\p{L}. ]{2,40}['’]s) (?:husband|wife|mother|father|mom|mum|dad|parents?|brother|sister|son|daughter|family|friend|landlord|doctor)(?!\\p{L})",
        '^[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?(?: ?er| r|ের|র| এর) (?:husband|s[hw]+ami|bor|wife|bou|stri|ma|baba|family|স্বামী|বর|স্ত্রী|বউ|মা|বাবা) ?(?:ke|কে) (?:bol|jan|বল|জান)',
        '^(?:amar|আমার) (?:husband|s[hw]+ami|bor|jamai|wife|bou|stri|amm?a|ma|abb?a|baba|bh?ai|bon|meye|chh?ele|family|স্বামী|বর|জামাই|স্ত্রী|বউ|আম্মা|মা|আব্বা|বাবা|ভাই|বোন|মেয়ে|ছেলে) ?(?:ke|re|কে|রে) (?:bol|jan|বল|জান)',
      ]
        .join('|')
        .normalize('NFKC'),
      'iu',
    ),
    'I sent nothing, as I write only to people who work here. If a colleague should pass it on, tell me to write that to them.',
  ],
  // "at 5 tell my team to go home", "tell Shirin on Sunday that …" would go out now; "everyone who is off tomorrow" says who gets it
  [
    new RegExp(
      [
        `^(?:(?:please|pls) )?${LATER},? (?:(?:please|pls) )?(?:tell|ask|message|msg|text|inform|send) (?!me\\b|us\\b)\\S`,
        `^(?:(?:please|pls) )?(?:(?:tell|message|msg|text|inform) (?!me\\b|us\\b|[\\p{L} ]* who )[\\p{L} ]{2,40}?|send (?!me\\b|us\\b)[\\p{L} ]{2,40}? an? (?:message|msg|text)) ${LATER}(?: that |\\s*:(?!\\d))`,
        // "tell Rubel on Sunday to come" may be about when he comes; what is to be told in an hour isn't
        `^(?:(?:please|pls) )?(?:tell|ask|remind|message|msg|text|inform) (?!me\\b|us\\b)[\\p{L} ]{2,40}? ${IN_HOURS} to `,
        `^(?:(?:please|pls) )?${IN_HOURS},? remind (?!me\\b|us\\b)\\S`,
        `^(?!ama|আমা)[\\p{L}\\p{M} ]{2,40}? ?(?:ke|কে) (?:${HOURS_ON} (?:mone kor|bol|jana|মনে কর|বল|জানা)|(?:mone kor\\S+|bole|janiye|মনে করিয়ে|বলে|জানিয়ে) [dদ]\\S+ ${HOURS_ON}(?![\\p{L}\\p{M}]))`,
        `^[\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})? ?(?:tay|টায়) (?![\\p{L}\\p{M} ]*(?:mone kor|মনে কর))[\\p{L}\\p{M} ]{2,40}? ?${KE_BOLO}[\\p{L}\\p{M}]+ \\S`,
      ]
        .join('|')
        .normalize('NFKC'),
      'iu',
    ),
    'I sent nothing, as I can’t send a message later. Tell me again when it is time.',
  ],
  // "tell me on Friday how the sixth floor is doing", of which “tell me” isn't read
  [
    new RegExp(
      `^${PLEASE}(?:(?:tell|show|inform|update|let) me (?:know )?)?${LATER} (?:how (?!many|much|long|far)|whether |if )\\p{L}`,
      'iu',
    ),
    'I can’t tell you anything by myself later. Ask me then, or say “remind me on Friday to …”, and it stands on your list for that day.',
  ],
  // "chuti ghoshona koro" asks for none of one's own
  [
    new RegExp(
      [
        '^(?:(?:please|pls|can you|i want to) )*(?:declare|add|enter|make|mark) (?=.*\\b(?:as|an?|as an?) (?:public |company |general )?holiday\\b)(?!.*\\b(?:notice|task|note|reminder)\\b)',
        '(?<![\\p{L}\\p{M}])(?:chh?uti|holiday|ছুটি|হলিডে) (?:ghoshona|declare|ঘোষণা|ডিক্লেয়ার) (?:kor|d|কর|দ)[\\p{L}\\p{M}]*(?: (?:d|chai|দ|চাই)[\\p{L}\\p{M}]*)?[^\\p{L}\\p{M}]*$',
      ]
        .join('|')
        .normalize('NFKC'),
      'iu',
    ),
    'I changed nothing. A holiday for everybody is entered on the page Holidays, by a Time admin. To tell people about it, ask me for a notice.',
  ],
  // approves no leave that was asked for; on days that they name, somebody is to be away
  [
    new RegExp(
      [
        `^${PLEASE}(?:give|grant|add|credit) (?!me |us |my )(?:[\\p{L}.'’]+ ){1,4}?${DAYS_MORE} (?:${KIND_OF_LEAVE} )?leaves?[\\s.!]*$`,
        `^${PLEASE}(?:add|credit|take|deduct|remove) .{2,60}? (?:to|from|off) .{2,40}? balance[\\s.!]*$(?<=leaves?(?!\\p{L}).*)`,
        `^${PLEASE}(?:increase|raise|reduce|lower|cut) [\\p{L}. ]{2,40}['’]s (?:${KIND_OF_LEAVE} )?leaves?(?: balance)?(?: (?:by|to) [\\w ]{1,20})?[\\s.!]*$`,
        '(?:chh?uti|leave|ছুটি)(?:r|er|র|ের)? ?(?:balance|ব্যালেন্স|ব্যালান্স) ?(?:e|te|ে|এ)? (?:\\S+ ){0,3}?(?:jog|add|bar|যোগ|অ্যাড|বাড়)(?:a|া)?(?:o|n|w|ও|ন)?(?: (?:kor|d|কর|দ)[\\p{L}\\p{M}]*)?[\\s.!।]*$',
      ]
        .join('|')
        .normalize('NFKC'),
      'iu',
    ),
    'I changed nothing. How many days of leave somebody has is changed on the page Leave, under “Balances”, by a Time admin. If they are to be away on certain days, tell me on which.',
  ],
  // "what waits for me?", "move the first one to sunday"
  [
    new RegExp(
      [
        `^${PLEASE}(?:move|shift|push|postpone|reschedule|change) (?:[\\p{L}.]+ ){0,3}?[\\p{L}.]+['’]s (?:${KIND_OF_LEAVE} )?(?:leave|request)(?: (?:on|of|from) [\\p{L}\\d ]{2,30}?)? (?:to|by|until) \\S`,
        `^(?!(?:amar|আমার) )(?:[\\p{L}\\p{M}.]+ ){0,3}?[\\p{L}\\p{M}.]+(?:['’]s| ?(?:er|r|এর|ের|র)) (?:leave|request|chh?uti|ছুটি)(?: ?(?:ta|টা))? (?:\\S+ ){1,7}?(?:(?:e|te|এ|তে) )?(?:niye (?:ja|as)|nao|sor(?:a|iye)|pic?h?h?[ai]|নিয়ে (?:যা|আস)|নাও|সর(?:া|িয়ে)|পিছ)[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?[\\s.!।]*$`,
      ]
        .join('|')
        .normalize('NFKC'),
      'iu',
    ),
    'I changed nothing, as I can’t move what somebody else asked for. Say yes or no to it, or ask them to choose other days.',
  ],
  // adds no item called “urgent”, and looks for none called “mer”
  [
    new RegExp(
      [
        `^(?:please )?(?:make|mark|set) (?!(?:[\\p{L}.]+ ){0,3}an? (?:new )?(?:task|item|to-?do)).{2,80}?(?:task|item|to-?do)\\b.{0,80}? (?:as |to )?(?:urgent|${HOW_URGENT}(?: priority)?)[\\s.!]*$`,
        `^${PLEASE}(?:make|mark|set) ${CODE} (?:as |to )?(?:an? )?(?:urgent|${HOW_URGENT} priority)[\\s.!]*$`,
        `^${PLEASE}(?:set|change|make|raise|lower|increase|reduce|put) (?:the )?(?:${PRIORITY} (?:of|for|on) ${CODE}|${CODE}(?:['’]?s)? ${PRIORITY})(?: (?:to|as|at))?(?: (?:urgent|${HOW_URGENT}))?[\\s.!]*$`,
        `^(?:${PRIORITY} (?:of|for) ${CODE}|${CODE}(?: ?(?:e?r|ta|ti|ke|ের|এর|র|টা|টি|কে))*(?: ${PRIORITY})?)(?: ?(?:ta|টা))? (?:urgent|${HOW_URGENT}|joruri|জরুরি|জরুরী|আর্জেন্ট|হাই|লো)(?: ${PRIORITY}(?: ?(?:te|তে))?)? ${DO_IT}[\\s.!।]*$`,
        `^${CODE}(?: ?(?:e?r|ের|এর|র))? ${PRIORITY} ?(?:ta|টা)? ?(?:bar|kom|বাড়|কম)(?:ao|an|aw|iye d\\S+|াও|ান|িয়ে দ\\S+)[\\s.!।]*$`,
      ]
        .join('|')
        .normalize('NFKC'),
      'iu',
    ),
    'I changed nothing. How urgent an item is, you set on the item itself, in Projects.',
  ],
]
