/*
 * Holds, for each act that people ask about, the patterns that recognise it, the method whose
 * callers are told how, and two answers. The skill wayToDo walks the entries in their declared
 * order and takes the first where all patterns of one said row fit and but does not, or where
 * wanted fits by itself. It then gives how to whoever may call by, and who to the rest. The
 * patterns are joined from shared word stems in English, Bengali and Bengali in Latin letters, so
 * a changed stem may reach several entries.
 */
import type { MethodName } from '../../model/rpc'
import type { Work } from '../kernel/skill'
import { ableNamed, answeringManager, peopleStaff } from '../people'
import { writtenSo } from './engine/reading/written-so'
import { lackOfPage } from './pages'

/** Something that people ask how to do, or whether they may. */
export interface Way {
  /** what is named in such a question: all of one of these */
  said: RegExp[][]
  /** what makes another question of it */
  but?: RegExp
  /** nothing here does it for them, so whoever wants it done is told how as well */
  isByHand?: true
  /** how people want it done at once, which the assistant can't do for them */
  wanted?: RegExp
  /** whoever may call this is told how */
  by: MethodName
  /**
   * Called for those who may call the method in by. If they asked for names too, the answer of who
   * goes in front, but is dropped where this one begins with the very same text, so a shared
   * beginning has to stay identical to the letter.
   */
  how(work: Work): string | Promise<string>
  /** who does it, for whoever may not and for whoever asks just that */
  who(work: Work): string | Promise<string>
}

/**
 * Words are bound at their beginning and open at their end: “chang” fits “change” and “changing”,
 * but not “exchange”. The lookbehind bars marks as well as letters, because Bengali vowel signs
 * are marks and would otherwise pass for the edge of a word. The group puts each alternative under
 * that bar. A word that must not run on needs its own lookahead.
 */
const has = (words: string) => writtenSo(`(?<![\\p{L}\\p{M}])(?:${words})`)

const CHANGES = has(
  'correct|chang|edit|fix|adjust|updat|modif|thik|bodl|badl|shongsh?odhon|songsodhon|ঠিক|বদল|সংশোধন|চেঞ্জ|পাল্ট|পরিবর্তন',
)
/**
 * “bad d” reaches into the verb that follows: “bad dite” and “bad dibo” fit, a lone “bad” does
 * not.
 */
const DELETES = has(
  'delet|remov|cancel|withdraw|eras|take (?:down|off|back|out)|muchh?|mush|batil|bad d|sorab|মুছ|বাতিল|বাদ দ|ডিলিট|সরা',
)
const ADDS = has('add|enter|creat|regist|invit|hir|jog|notun|ghoshona|declar|যোগ|অ্যাড|এড কর|নতুন|ঘোষণা|আমন্ত্রণ')
/**
 * Yes and no stand together: whoever asks how to reject a request needs the same answer as whoever
 * asks how to approve it.
 */
const APPROVES = has(
  'approv|accept|reject|declin|refus|onumodon|monjur|anumodon|অনুমোদন|মঞ্জুর|অ্যাপ্রুভ|এপ্রুভ|রিজেক্ট|নাকচ',
)
/**
 * The short Bengali verbs have to end where they are written: “dibo” fits, “dibosh” does not.
 */
const GIVES = has(
  'hand(?:ed)? out|giv|send|sent|e-?mail|distribut|issu|mak|print|writ|post|put up|publish|creat|add|pathat|pathab|di(?:te|bo|i)(?!\\p{L})|de(?:bo|oa|wa)|likh|bana|দিত|দিব|দেব|দেও|দেয়|লিখ|পাঠা|বানা|প্রিন্ট',
)
/**
 * “Tell if” and “tell which” are about finding out, not about passing on, so they don’t count;
 * “tell whoever” still does. “Textile” is kept out in the same way, and “let … know” leaves room
 * for one or two words, as in “let the team know”.
 */
const TELLS = has(
  'tell(?! (?:if|whether|which|how|who)(?!\\p{L}))|inform|messag|msg|text(?!il)|writ\\S* to|notify|remind|announc|let \\S+(?: \\S+)? know|bol(?:te|bo|mu|a)(?!\\p{L})|jana(?:te|bo|mu|no)|likh|mone kor|বলত|বলব|বলা|জানাত|জানাব|জানানো|মেসেজ|মনে কর',
)
/**
 * “All” has to stand alone, so neither “all right” nor “allowance” means everybody.
 */
const EVERYBODY = has(
  'every ?(?:one|body)|all(?! right)(?!\\p{L})|(?:my|our|the)(?: whole| entire)? (?:team|line|staff|people|workers|operators|department)|sh?oba(?:i|r)|সবাই|সবার|টিমকে',
)
/**
 * A bare string, not yet a pattern: it has to go through has before it can be tested.
 */
const SOMEBODY =
  'employees?|workers?|operators?|some(?:one|body)|persons?|people|staff|colleagues?|joiners?|helpers?|kormi|lok|sromik|কর্মী|লোক|শ্রমিক|অপারেটর'
const NOTICE = has('notices?|announcements?|notish|নোটিশ|ঘোষণা')
const LEAVE = has('leave|time off|days? off|chh?uti|ছুটি')
/**
 * “Pay” counts as earnings unless it goes on as “payslip”, “pay slip”, “payment”, “payout” or
 * “paying”. “Beton slip” and “salary slip” do fit here, so the entries for slips have to come
 * before the one for earnings.
 */
const PAY = has('salar|pay(?!slip| slip|ment|out|\\p{L}*ing)|wages?|beton|বেতন')
const SLIP = has('pay ?slips?|salary slips?|beton(?:er)? slip|পে ?স্লিপ|বেতন(?:ের)? স্লিপ|স্যালারি স্লিপ')
/** "Send Hasina her pay slip", "Hasina ke or pay slip ta pathiye den"; those of all are looked up */
const SLIP_TO_ONE = writtenSo(
  '^(?:(?:please|pls|can you|could you) )*(?:send|e-?mail|mail) (?!(?:me|us|my|our|all|every\\p{L}*|the|them)(?!\\p{L}))\\p{L}+(?: \\p{L}+)? (?:(?:his|her|their|the|a) )(?:\\p{L}+ )?(?:pay|salary) ?slips?(?!\\p{L})',
  '|^(?!(?:ama|sh?oba|tader|oder|আমা|সবা|তাদের|ওদের))[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ?(?:ke|কে) (?:[\\p{L}\\p{M}]+ ){0,3}(?:pay|salary|beton(?:er)?|পে|বেতন(?:ের)?|স্যালারি) ?(?:slip|স্লিপ) ?(?:ta|টা)? (?:(?:pathiye|mail kore|পাঠিয়ে|মেইল করে) (?:d[aei]\\p{L}*|দ[\\p{L}\\p{M}]+)|patha[on]|পাঠা[ওন])[^\\p{L}\\p{N}]*$',
)
/** "Add somebody to the group", "remove somebody's access" */
const NOT_OF_STAFF = has(
  "project|group|channel|chat|team|list|payroll|course|task|shift|roster|leave|access|role|admin|\\S+['’]s |prize|photo|প্রজেক্ট|গ্রুপ|চ্যাট",
)
const OF_MONEY = has('payments?|entr(?:y|ies)|expens|costs?|bills?|খরচ|বিল|পেমেন্ট')
/**
 * In English a plain “time” is too common to count, so it needs an owner: “fix Rafi’s time” fits,
 * “fix the time” does not.
 */
const TIMES = has(
  "attend\\S*|hajira|check-? ?(?:ins?|outs?)|punch|(?:my|our|his|her|their|\\S+['’]s) (?:working )?(?:times?|hours?)|(?:amar |somebody |karo )?shomoy|somoy|হাজিরা|সময়|চেক ?-?(?:ইন|আউট)|পাঞ্চ",
)
/**
 * In Bengali, ছুটি by itself is leave, and a holiday needs সরকারি before it. LEAVE fits both,
 * which is why the entry for holidays stands before those for leave.
 */
const HOLIDAY = has('(?:public |company |government |sorkari )?holidays?|সরকারি ছুটি|হলিডে')
/**
 * Rules out both entries for slips: whoever asks for their own slip doesn’t want to know how slips
 * are corrected or sent.
 */
const MINE = has('my|mine|amar|amr|আমার')
/**
 * “My” isn’t enough: “approve my own leave” is about oneself, while “approve my leave” goes on to
 * the entry for leave.
 */
const ONESELF = has('(?:my|our|their|his|her) own|myself|oneself|yourself|nij(?:e|er)|নিজে')

/**
 * “See” is left out on purpose of meaning: “who has seen my bank details” asks what happened, “who
 * can see my bank details” asks about rights and must not fit.
 */
const OPENED = has(
  '(?:looked|looks) (?:at|up|into)|saw|seen|opened|viewed|checked|dekh(?:s|e?chh?)e|khul(?:s|e?chh?)e|দেখ(?:ে?ছে|সে)|খুল(?:ে?ছে|সে)',
)
const LOCKED = has('nid|passport|tin|bank|account|locked|এনআইডি|পাসপোর্ট|ব্যাংক|একাউন্ট')
/** "Who has seen my bank details?", "amar nid ke ke dekhse" */
const WHO_OPENED = writtenSo(
  `^(?=.*(?<![\\p{L}\\p{M}])(?:who|any(?:one|body)|ke|kara|keu|কে|কারা|কেউ)(?![\\p{L}\\p{M}]))(?=.*${OPENED.source})(?=.*(?<![\\p{L}\\p{M}])(?:my|amar|আমার)(?![\\p{L}\\p{M}])).*${LOCKED.source}`,
)

/** The first that fits counts, so what is narrower comes first. */
export const WAYS = {
  'approve own requests': {
    said: [[APPROVES, ONESELF]],
    but: PAY,
    by: 'time.boot',
    // Has to stand before the entry for leave, as “approve my own leave” fits both. Because of
    // but, “approve my own salary” passes by here and ends at the salaries.
    async how(work) {
      if (work.me.role === 'owner') return 'Yes: nobody else has to approve what an owner asks for.'
      return `No, nobody but an owner approves what they asked for themselves. Your leave and hours are answered by ${await ownAnswer(work)}.`
    },
    who: () => 'Nobody but an owner approves what they asked for themselves.',
  },
  'approve overtime': {
    said: [[APPROVES, has('over ?time|ওভারটাইম')]],
    by: 'time.boot',
    how: () => 'Nobody asks for overtime here, so there is none to approve: it is counted from check-ins.',
    // The same words as in how, so whoever may call by and asks who does it hears them once.
    who: () => 'Nobody asks for overtime here, so there is none to approve: it is counted from check-ins.',
  },
  'list openings of locked details': {
    said: [[OPENED, LOCKED]],
    wanted: WHO_OPENED,
    by: 'people.disclosures',
    // WHO_OPENED looks ahead from the start of the sentence for an asking word, a look and “my”,
    // in whatever order they come. As wanted, it counts without the sentence being recognised as a
    // question: “amar nid ke ke dekhse” is enough.
    how: () =>
      'Each look at somebody’s NID, bank account and the like is kept: open their profile to see who looked, when and why.',
    who: async work =>
      `Each look at your NID, bank account and the like is kept, with who it was and why. People admins see that list: ask ${await peopleStaff(work)}.`,
  },
  'get an ID card': {
    said: [[has('(?:id|identity|আইডি|পরিচয়) ?-?(?:cards?|kard|কার্ড)')]],
    but: has('national|nid|upload|scan|take (?:over )?the|task|work|kaj|জাতীয়|এনআইডি|কাজ'),
    by: 'people.dir',
    how: async work => `VexoKX makes no ID cards. Ask ${await peopleStaff(work)}.`,
    // How begins with exactly this sentence, so the two are never told one after the other.
    who: () => 'VexoKX makes no ID cards.',
  },
  'correct a pay slip': {
    said: [[SLIP, CHANGES]],
    but: MINE,
    by: 'payroll.approve',
    how: ({ link }) =>
      `A pay slip says what its month says. Correct the month in ${link('Salary', 'compliance.salary')} (once it is approved, “Reopen with a reason” comes first), have it approved, and email the pay slip again.`,
    // The names are asked for with the same method as in by. Keep the two alike, or people are
    // sent to somebody who isn’t told how either.
    who: async work => `A pay slip is corrected by ${await ableNamed(work, 'payroll.approve')}.`,
  },
  'hand out pay slips': {
    said: [[SLIP, GIVES]],
    but: MINE,
    wanted: SLIP_TO_ONE,
    by: 'payroll.slips.send',
    // SLIP_TO_ONE catches an order for one person: in “send hasina her november payslip” it takes
    // a name, “her”, one word for the month, and the slip. “Me”, “my”, “all” and “every…” are
    // barred in the place of the name.
    how: ({ link }) =>
      `Once the salaries of the month are approved, press “Email pay slips” in ${link('Salary', 'compliance.salary')}: everybody gets their own by mail.`,
    who: async work => `Pay slips are sent by ${await ableNamed(work, 'payroll.slips.send')}.`,
  },
  'withdraw a notice': {
    said: [[NOTICE, DELETES]],
    by: 'notices.withdraw',
    how: ({ link }) =>
      `Open the notice in ${link('Notices', 'notices')}, under Sent: “End now” and “Withdraw” are in its menu.`,
    who: () => 'A notice is withdrawn by whoever posted it, or by an owner.',
  },
  'tell everybody something': {
    said: [
      [NOTICE, GIVES],
      [TELLS, EVERYBODY],
    ],
    // whoever resigns gives notice as well
    but: has('my notice|resign|quit|notice period|chakri|চাকরি|রিজাইন'),
    by: 'notices.save',
    // Rights to post don’t say how far a notice reaches, so the scope is looked up: “company”
    // means everybody, anything else those who report to the asker. An owner isn’t told about
    // approval.
    async how(work) {
      const { scope } = await work.ask('notices.options')
      const whom = scope === 'company' ? 'everybody' : 'those who report to you'
      return `You can post a notice to ${whom}${work.me.role === 'owner' ? '' : ': it goes out once an owner approves it'}. Tell me what it says, such as “Post a notice that we start at 7”, or write it in ${work.link('Notices', 'notices')}. I posted nothing.`
    },
    who: () => 'Notices are posted by whoever leads others, once an owner approves them.',
  },
  'tell a colleague something': {
    said: [[TELLS]],
    but: has(
      // whom to turn to is another matter, and so is who knows: "ke bolte parbe"
      '^(?:(?:tahole|ar|তাহলে|আর) )?(?:eta |এটা )?(?:ke|কে) (?:bolte|বলতে) |^who (?:can|could|would) (?:tell|help|explain to) me|whom|where|kothay|kake|kar (?:kachh?e|kase)|কোথায়|কাকে|কার কাছে|supervisor|manager|boss|customers?|buyers?|leads?|suppliers?|applicants?|candidates?|বায়ার|কাস্টমার|read|see|delet|mut|por(?:te|e)(?!\\p{L})|dekh|পড়ত|দেখ',
    ),
    by: 'chat.people',
    how: () =>
      'You can write to every colleague here. Tell me whom and what, such as “Tell Nusrat that the needles are here”. I sent nothing.',
    who: () => 'Everybody who uses Chat writes to every colleague.',
  },
  'correct attendance': {
    said: [
      [CHANGES, TIMES],
      [has('forg[eo]t|miss(?:ed)?(?!\\p{L})|bh?ul|ভুল'), TIMES],
    ],
    but: has('rules?|polic|settings?|meeting|interview|delivery|নিয়ম|মিটিং'),
    by: 'time.boot',
    // Leading others and correcting one’s own times are separate matters. Whoever manages somebody
    // hears both parts; without time in the boot answer, or without anybody to manage, the part
    // about others is left out.
    async how(work) {
      const { time } = await work.ask('boot')
      const page = work.link('Attendance', 'time.attendance')
      const ofOthers = `For somebody whom you lead, pick the day in ${page} and tap their name.`
      const own =
        work.me.role === 'owner'
          ? 'Your own you correct as well: tell me, such as “I forgot to check out yesterday, I left at 5”.'
          : `Your own times are answered by ${await ownAnswer(work)}: tell me, such as “I forgot to check out yesterday, I left at 5”, and I ask for it.`
      return time?.manages ? `${ofOthers} ${own}` : own
    },
    who: () => 'Somebody’s times are corrected by whoever leads them, and by People admins.',
  },
  'enter a holiday': {
    said: [
      [ADDS, HOLIDAY],
      [CHANGES, HOLIDAY],
      [DELETES, HOLIDAY],
    ],
    isByHand: true,
    by: 'time.holidays.save',
    // With isByHand, a wish is enough: “ekta holiday add korte chai” ends in “te chai”, which the
    // skill takes as if it had asked how.
    how: ({ link }) => `You enter and change holidays in ${link('Holidays', 'time.holidays')}.`,
    who: async work => `Holidays are entered by ${await ableNamed(work, 'time.holidays.save')}.`,
  },
  'cancel own leave': {
    said: [
      [DELETES, LEAVE],
      [CHANGES, LEAVE],
    ],
    but: has(
      "kinds?|types?|rules?|balance|polic|\\S+['’]s|some(?:one|body)|[\\d০-৯]|today|tomorrow|next|this|ধরন|নিয়ম",
    ),
    by: 'time.leave.cancel',
    // A day, a digit or somebody’s name with “’s” rules this entry out through but. The example in
    // the answer has a “12” in it, so saying it doesn’t lead back here.
    how: ({ link }) =>
      `You can until it begins, also once it is approved. Tell me which, such as “Cancel my leave on 12 January”, or open it in ${link('Leave', 'time.leave')}. I changed nothing.`,
    who: () => 'Everybody cancels their own leave until it begins. After that, whoever leads them does.',
  },
  'answer requests for leave': {
    said: [[APPROVES, LEAVE]],
    but: has('who|whose|ke|কে'),
    by: 'time.boot',
    async how(work) {
      const { time } = await work.ask('boot')
      // The method in by lets through people who lead nobody, so whether they manage anyone is
      // checked here.
      if (!time?.manages) return 'Leave is approved by whoever leads somebody, and you lead nobody here.'
      return `You answer for those who report to you, also through others. Their requests stand in ${work.link('Approvals', 'time.approvals')}, or tell me, such as “Approve Sumi’s leave”. I answered nothing.`
    },
    who: () => 'Leave is approved by whoever leads somebody.',
  },
  'change a shift': {
    said: [[CHANGES, has('shifts?|rosters?|work patterns?|dut(?:y|ies)|শিফট|রোস্টার|ডিউটি')]],
    by: 'time.patterns.assign',
    async how(work) {
      const { time } = await work.ask('boot')
      // Returns the very text of who, which the skill then tells once even if names were asked
      // for.
      if (!time?.manages) return CHANGES_SHIFTS
      return `In ${work.link('Setup', 'time.setup', { s: 'patterns' })} of Time, under Work patterns, press “Change someone’s pattern”. That goes for those who report to you. It holds from the day you choose on, not for one day alone: for that, put them back on theirs from the day after.`
    },
    who: () => CHANGES_SHIFTS,
  },
  'take somebody off the staff': {
    said: [[has('delet|remov|off-?board|bad d|বাদ দ|মুছ'), has(SOMEBODY)]],
    but: NOT_OF_STAFF,
    by: 'people.offboard.start',
    // “Remove somebody’s access” names a person as well. NOT_OF_STAFF turns it down, for “access”
    // and for “somebody’s”, and it goes on to the entry for roles.
    how: () =>
      'Open the profile of whoever leaves, and choose “Start leaving checklist” in its menu. It takes their last day, and lists what has to be handed over and what they are still owed.',
    who: async work =>
      `Who leaves is taken off the staff by ${await ableNamed(work, 'people.offboard.start')}.`,
  },
  'change a manager or department': {
    said: [
      [
        CHANGES,
        has(
          "(?:somebody|someone|employee|worker|operator)['’]?s? (?:manager|boss|supervisor|department|line)|(?:manager|boss|supervisor|department) of (?:somebody|someone|an? )|karo (?:manager|boss)",
        ),
      ],
    ],
    by: 'people.rename',
    // The pattern wants a phrase such as “somebody’s manager” or “manager of an employee”; “change
    // my manager” doesn’t fit.
    how: () => 'Open their profile: under Work, “Reports to” and “Departments” are changed.',
    who: async work => `That is changed by ${await ableNamed(work, 'people.rename')}.`,
  },
  'approve the salaries': {
    said: [[APPROVES, PAY]],
    but: has('rais|increas|bonus|change|bara|বাড়|বোনাস'),
    by: 'payroll.approve',
    // The right to approve doesn’t settle it: a hand in the month can still rule somebody out, so
    // the answer points to the month itself.
    how: ({ link }) =>
      `Whoever had a hand in a month leaves it to the others; where everybody had one, an owner approves it. Open the month in ${link('Salary', 'compliance.salary')}: it says there whether you may. I approved nothing.`,
    who: async work => `Salaries are approved by ${await ableNamed(work, 'payroll.approve')}.`,
  },
  'change earnings': {
    said: [
      [CHANGES, PAY],
      [has('rais|increas|baran|bara|বাড়'), PAY],
    ],
    but: has("account|bank|bkash|number|day|date|my|amar|\\S+['’]s|\\S+er beton|একাউন্ট|নম্বর|আমার"),
    by: 'legacy:apiPayEmpSave',
    // But keeps this to earnings in general: “raise the salary” fits, while “change Rafi’s
    // salary”, “change the salary day” and anything with “bank” or “account” do not.
    how: ({ link }) =>
      `Open whoever it is in ${link('Salary', 'compliance.salary')}, under People: what they earn is changed there.`,
    who: async work => `What people earn is changed by ${await ableNamed(work, 'legacy:apiPayEmpSave')}.`,
  },
  'open a closed month again': {
    said: [[has('re-?open|open .*again|abar khul|আবার খুল'), has('months?|books?|accounts?|mash|মাস')]],
    by: 'acc.period.reopen',
    // “Open .*again” lets the month stand in between, as in “open the month of May again”.
    how: ({ link }) =>
      `Open the month in ${link('Month-end', 'money.close')}, and press “Reopen” or “Ask to reopen”. It closes again by itself after 7 days.`,
    who: async work =>
      `Months of the books are opened again by ${await ableNamed(work, 'acc.period.reopen')}.`,
  },
  'cancel an invoice': {
    said: [[DELETES, has('invoices?|ইনভয়েস')]],
    by: 'acc.entry.delete',
    // Deleting an invoice needs the same right as deleting an entry, but is done elsewhere, so a
    // sentence that names both an invoice and a payment has to stop here first.
    how: ({ link }) => `Open it in ${link('Invoices', 'money.invoices')}, and press “Cancel this invoice”.`,
    who: async work => `Invoices are cancelled by ${await ableNamed(work, 'acc.entry.delete')}.`,
  },
  'approve an entry of the books': {
    said: [[APPROVES, has('entr(?:y|ies)|journals?|এন্ট্রি|জার্নাল')]],
    by: 'acc.manual.approve',
    how: ({ link }) =>
      `Entries that wait for approval stand in ${link('Approvals', 'time.approvals')}. Whoever wrote one leaves it to the others. I approved nothing.`,
    who: async work => `Entries of the books are approved by ${await ableNamed(work, 'acc.manual.approve')}.`,
  },
  'delete an entry of the books': {
    said: [[DELETES, OF_MONEY]],
    by: 'acc.entry.delete',
    how: ({ link }) =>
      `Open the entry in ${link('Money', 'money.home')}, and press “Delete”. The books keep it, with another that reverses it.`,
    who: async work => `Entries of the books are deleted by ${await ableNamed(work, 'acc.entry.delete')}.`,
  },
  'log a call with a lead': {
    said: [[has('log|record|note|enter|likh|লিখ'), has('calls?(?!\\p{L})|meetings?|কল|মিটিং')]],
    by: 'leads.find.list',
    // “Call” has to end there: “Called Noor Fashion, no answer” reports a call and doesn’t ask how
    // to log one.
    how: () =>
      'Tell me how it went, such as “Called Noor Fashion, no answer”: I prepare it, and you say yes. Or log it on the lead itself. I logged nothing.',
    who: () => 'Whoever works on a lead logs its calls and meetings.',
  },
  'give roles and access': {
    said: [
      [
        has('mak|giv|chang|remov|take(?!\\p{L})|set|bana|di(?:te|bo)|বানা|দিত|দিব|দেব'),
        has('admins?|owners?|roles?|access|permissions?|rights|a manager|অ্যাডমিন|অ্যাক্সেস|পারমিশন'),
      ],
    ],
    but: has('tasks?|items?|leads?|projects?|টাস্ক|লিড'),
    by: 'people.setRole',
    // “Manager” counts with “a” before it: “make somebody a manager” is about a role, “change
    // somebody’s manager” was taken further up.
    how: ({ link }) => `You give and take roles and access in ${link('Roles and access', 'access')}.`,
    who: async work => `Roles and access are given by ${await ableNamed(work, 'people.setRole')}.`,
  },
  'issue a salary certificate': {
    said: [[GIVES, PAY, has('certificates?|সার্টিফিকেট')]],
    but: has('for (?!some|an? )|to (?!some|an? )|my|me|amar|আমার'),
    by: 'legacy:apiPayEmpSave',
    // “Write a salary certificate” fits the letters below as well. This comes first because it
    // shows earnings, and so needs the right to payroll instead of the one to letters.
    how: ({ link }) =>
      `Open whoever it is about in ${link('Salary', 'compliance.salary')}, under People, and press “Salary certificate”.`,
    who: async work =>
      `A salary certificate shows what somebody earns, so only people with payroll access issue it: ${await ableNamed(work, 'legacy:apiPayEmpSave')}.`,
  },
  'write a letter about somebody': {
    said: [
      [
        has(
          '(?:writ|mak|issu|giv|send|prepar)\\S* (?:an? |the |some(?:one|body) an? )?(?:\\p{L}+ )?(?:letters?|certificates?|warnings?|show ?cause)',
        ),
      ],
      [has('letter|certificate|warning|chithi|চিঠি|সার্টিফিকেট'), has('likhbo?|likhte|banabo|লিখব|লিখতে|বানাব')],
    ],
    but: has('for (?!some|an? )|to (?!some|an? )|my|me|amar|আমার'),
    by: 'docs.letters',
    // “For” and “to” may be followed by “some…”, “a” or “an”: “a letter for an employee” fits, “a
    // letter for Hasina” does not.
    how: () => 'Open the profile of whoever it is about, and press “New letter” under Documents.',
    who: () => 'Letters about somebody are written by whoever leads them, and by People admins.',
  },
  'delete a task': {
    said: [[DELETES, has('tasks?|items?|to-?dos?|kaj|কাজ')]],
    by: 'projects.issue.delete',
    // Who may delete depends on the task, so the answer names parts people play, not a list of
    // people.
    how: () =>
      'Whoever made a task, the lead of its team and admins can: open it, and “Delete…” is in its menu. Or tell me which, such as “Delete the task OFF-4”. I deleted nothing.',
    who: () => 'A task is deleted by whoever made it, the lead of its team or an admin.',
  },
  'delete a lead': {
    said: [[DELETES, has('leads?|লিড')]],
    by: 'leads.erase',
    how: () =>
      'Leads aren’t deleted: one that came to nothing is closed. Those who run sales can erase its personal details, in the menu beside them.',
    who: () => 'Leads aren’t deleted: one that came to nothing is closed by whoever works on it.',
  },
  'answer a request': {
    said: [[APPROVES, has('(?:it|this|that|them|these|requests?|eta|ota|egula|এটা|ওটা|এগুলো)(?!\\p{L})')]],
    but: has('who|whose|ke|leads?|jobs?|offers?|candidates?|applicants?|কে'),
    by: 'waits.list',
    // Comes last because its words, such as “it” and “this”, turn up in narrower questions:
    // “approve this entry” has to reach the entry of the books first. The boot answer decides
    // whether the asker has the page with requests at all.
    how: async work =>
      lackOfPage('time.approvals', await work.ask('boot'))
        ? `No requests come to you. ${ANSWERS_REQUESTS}`
        : `What waits for your answer stands in ${work.link('Approvals', 'time.approvals')}: you approve or decline it there. I answered nothing.`,
    who: () => ANSWERS_REQUESTS,
  },
} satisfies Record<string, Way>

/**
 * Finishes a sentence that ends in “answered by”. Without an answering manager it falls back on a
 * People admin, so the sentence never breaks off.
 */
const ownAnswer = async (work: Work) => {
  const manager = await answeringManager(work, work.me.id)
  return manager ? `**${manager}**, your manager` : 'a People admin'
}

/**
 * Declared after WAYS, which is fine as long as the entries read it inside a function: a direct
 * reference there would throw while the module loads. The same goes for CHANGES_SHIFTS.
 */
const ANSWERS_REQUESTS = 'Requests are answered by whoever leads the one who asks.'
const CHANGES_SHIFTS = 'Somebody’s shift is changed by whoever leads them, and by People admins.'
