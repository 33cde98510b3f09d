import { joinNames } from '../../../model/names'
import type { MethodName } from '../../../model/rpc'
import { oneOf, skill, someForm, type Work } from '../../kernel/skill'
import { answeringManager } from './answering-manager'
import { colleaguesToAsk } from './colleague-by-job'
import { mistreated } from './mistreated-skill'

const SAFETY_JOBS = [/safety|nurse|doctor|medic|first.?aid|welfare/i]

/**
 * What colleagues go to one another for, with the jobs in which people know about it: the next one counts where nobody has
 * the one before. Words that stand together are joined by “_”.
 */
const TOPICS = {
  pay: {
    words:
      'salary pay payslip my_tax amar_tax amar_kor get_paid paid_extra extra_pay overtime ot bonus deduction commission incentive beton বেতন ওভারটাইম বোনাস কমিশন',
    jobs: [/payroll|salary/i, /human resource|\bhr\b|people/i],
  },
  leave: {
    words: 'leave holiday shift roster attendance chuti ছুটি হাজিরা শিফট',
    jobs: [],
  },
  emergency: {
    words:
      'hurt injured injury accident fainted bleeding hat_kete fire ahoto durghotona agun আহত দুর্ঘটনা হাত_কেটে আগুন',
    jobs: SAFETY_JOBS,
  },
  safety: {
    words:
      'safety fire_safety fire_warden first_aid fire_drill fire_training fire_extinguisher fire_exit fire_door fire_alarm fire_licence নিরাপত্তা সেফটি অগ্নি_নিরাপত্তা ফায়ার_সেফটি',
    jobs: SAFETY_JOBS,
  },
  repair: {
    words:
      'machine iron repair machine_servicing ac_servicing broken breakdown maintenance electricity light fan ac generator boiler lift water toilet nosto noshto mistri মেশিন আয়রন নষ্ট মেরামত সার্ভিসিং বিদ্যুৎ লাইট ফ্যান এসি জেনারেটর বয়লার লিফট পানি',
    jobs: [/maintenance|mechanic|electric|technician/i],
  },
  computer: {
    words:
      'computer laptop internet wifi printer password software email network কম্পিউটার ল্যাপটপ ইন্টারনেট ওয়াইফাই প্রিন্টার পাসওয়ার্ড',
    jobs: [/\bit\b|network|system|computer/i, /\boffice\b|administrat/i],
  },
  money: {
    words:
      'bill bills owe owes owed পাওনা expense expenses invoice invoices payment vat tax accounts cash bank loan depreciation audit kharcha khoroch বিল খরচ ইনভয়েস ভ্যাট ট্যাক্স কর হিসাব ব্যাংক লোন অবচয় অডিট',
    jobs: [/account/i, /finance/i],
    sees: 'acc.invoices.list',
  },
  // what was handed out stands on profiles, so that the people office knows who has it
  equipment: {
    words: 'company_laptop company_phone কোম্পানির_ল্যাপটপ কোম্পানির_ফোন',
    jobs: [/human resource|\bhr\b|people/i, /\boffice\b|administrat/i],
  },
  papers: {
    words:
      'hr letter certificate contract papers paper documents visa nid joining insurance training course trainings courses appraisal evaluation review nominee kagoj চিঠি সার্টিফিকেট চুক্তি কাগজ ভিসা বীমা মূল্যায়ন রিভিউ নমিনি',
    jobs: [/human resource|\bhr\b|people/i, /\boffice\b|administrat/i],
  },
  training: {
    words: 'course courses training trainings certified কোর্স ট্রেনিং',
    jobs: [/train|learning/i, /human resource|\bhr\b|people/i],
  },
  hiring: {
    words:
      'job jobs vacancy recruitment hiring careers candidate candidates applicant applicants interview interviews chakri more_people more_workers sales_people new_operator more_operators another_helper merchandiser aro_lok notun_lok notun_operator notun_helper operator_lagbe helper_lagbe নিয়োগ চাকরি প্রার্থী ইন্টারভিউ নতুন_লোক নতুন_অপারেটর অপারেটর_দরকার হেলপার_দরকার',
    jobs: [/recruit|talent/i, /human resource|\bhr\b|people/i],
  },
  // not “goods”, as “a good job” is none
  store: {
    words:
      'store stock fabric cotton yarn zipper zippers carton cartons roll rolls thread needle machine_needle sui machine_er_sui সুই মেশিনের_সুই buttons blade blades materials finished_goods our_goods the_goods delivery warehouse kapor suta mal kinte_hobe ব্লেড কিনতে_হবে স্টোর স্টক কাপড় সুতা মাল ডেলিভারি',
    jobs: [/store|stock|warehouse|inventory|procure|purchas/i],
  },
  production: {
    words:
      'production output sew sewn selai piece pieces pis pcs target efficiency প্রোডাকশন উৎপাদন সেলাই পিস টার্গেট',
    jobs: [/production/i, /sewing supervisor|line (?:leader|supervisor)/i],
  },
  compliance: {
    words:
      'buyer_audit social_audit factory_audit compliance_audit safety_audit বায়ার_অডিট ফ্যাক্টরি_অডিট সোশ্যাল_অডিট',
    jobs: [/complian/i],
  },
  quality: {
    words: 'quality defect defects inspection reject_rate many_rejects stain কোয়ালিটি মান ত্রুটি পরিদর্শন',
    jobs: [/quality|\bqc\b|\bqa\b/i],
  },
  sales: {
    words:
      'sales lead leads deal deals customer_complaint customer_complaints customer_care customer_service handles_customers after_customers about_customer discount quote quotes quotation quotations polo সেলস ডিল কোটেশন পোলো',
    jobs: [/sales|customer/i],
  },
  samples: {
    words: 'sample samples merchandising shipment style স্যাম্পল শিপমেন্ট',
    jobs: [/merchandis|sample/i],
  },
  mistreatment: {
    words:
      'harassment harassed bullying bullied abuse abused insults hoyrani hoirani ovijog হয়রানি নির্যাতন অভিযোগ',
    jobs: [],
  },
  office: {
    words:
      'room rooms meeting_room conference_room key keys chair desk uniform juta stationery visitor transport car driver supplies canteen lunch chabi gari রুম চাবি ইউনিফর্ম চেয়ার গাড়ি ড্রাইভার ক্যান্টিন খাবার',
    jobs: [/\boffice\b|administrat/i, /reception|people/i],
  },
} as const

type Topic = keyof typeof TOPICS

export const whomToAsk = skill({
  name: 'whom_to_ask',
  title: 'Look whom to ask about something',
  module: 'people',
  by: 'people.dir',
  guides: true,
  asked: [
    'Who do I ask about {topic}?',
    'Whom do I talk to about my {topic}?',
    'Who handles {topic}?',
    'Who is responsible for {topic}?',
    'Who looks after {topic}?',
    'Who can help me with {topic}?',
    '{topic} নিয়ে কাকে বলব?',
    '{topic} এর জন্য কার কাছে যাব?',
    '{topic} কে দেখে?',
    'The machine is broken',
    'মেশিন নষ্ট হয়ে গেছে',
  ],
  hears(text) {
    if (IS_HURT.test(text) && !WANTS_MORE.test(text)) return { topic: 'emergency' }
    if (WHO_HAS_IT.test(text)) return { topic: 'equipment' }
    return NEEDS_PAPERS.test(text) ? { topic: 'papers' } : undefined
  },
  takes: {
    topic: oneOf(
      'what it is about',
      Object.fromEntries(Object.entries(TOPICS).map(([topic, { words }]) => [topic, words.split(' ')])),
    ),
    // the engine tells it: a name in “tell Nusrat the machine is broken” is no reason to prefer this skill
    complainedOf: someForm(
      'the full name of whom they complain of, or who is no help: they are sent to somebody else',
      /(?!)/u,
    ),
  },
  async run(work, { topic, complainedOf }) {
    // it may be about the very manager whom others are sent to
    if (topic === 'mistreatment') return mistreated.run(work, {})
    const but = (await colleaguesToAsk(work)).find(({ name }) => name === complainedOf)
    const [found, { reportsTo, jobTitle: own }] = await Promise.all([
      topic ? whoseJobIs(work, topic as Topic, but?.id) : [],
      work.ask('people.get', work.me.id),
    ])
    // whoever is complained of is never the one to ask
    const isOfBoss = but !== undefined && but.name === reportsTo
    const above = isOfBoss ? (await work.ask('people.get', but.id)).reportsTo : ''
    const boss = above
      ? `**${above}**, who leads ${reportsTo}, or a People admin`
      : reportsTo && !isOfBoss
        ? `**${reportsTo}**, your manager`
        : 'a People admin'
    const isOwnJob =
      topic !== undefined && own !== undefined && isMoreLikely(work, topic as Topic, own, found)
    const begin = [
      ...(topic === 'emergency' ? [HELP_FIRST(boss)] : []),
      ...(topic === 'equipment' ? [WHERE_EQUIPMENT_STANDS] : []),
      ...(isOwnJob ? [`By your own job, ${own}, that may be you.`] : []),
    ]
    // "Hasina asked for sick leave, has she a doctor's note?" isn't about their own
    if (topic === 'leave' && !but) {
      const manager = await answeringManager(work, work.me.id)
      return {
        text: `Your own leave and hours go to ${manager ? `**${manager}**, your manager, or a People admin where your manager can’t` : 'a People admin'}.`,
      }
    }
    if (!topic || topic === 'leave') return { text: `Ask ${boss}.` }
    if (!found.length)
      return {
        text: [
          ...begin,
          isOwnJob ? `If not, ask ${boss}.` : `No job title here tells me who that is. Ask ${boss}.`,
        ].join('\n'),
      }
    const people = (some: typeof found) =>
      some.slice(0, MOST_NAMED).map(({ id, name, jobTitle }) => `- ${work.person(id, name)}, ${jobTitle}`)
    const team = found.filter(one => one.reportsTo === work.me.name)
    // nobody else is asked about what somebody leads
    if (team.length && TOPICS[topic as Topic].jobs.some(job => job.test(own ?? '')))
      return {
        text: [...begin, 'By their jobs, these in your team may know:', ...people(team)].join('\n'),
      }
    return {
      text: [
        ...begin,
        'By their jobs, these may know:',
        ...people(found),
        // what somebody earns, or their papers, isn't open to most who lead them
        ...(!but && (topic === 'pay' || topic === 'papers' || found.some(({ name }) => name === reportsTo))
          ? []
          : [`If they can't help, ask ${boss}.`]),
      ].join('\n'),
    }
  },
})

const WHERE_EQUIPMENT_STANDS =
  'Who was given what stands on each profile, under “Equipment issued”, which is open to People admins.'

const DEVICE =
  '(?:laptop|computer|desktop|tablet|phone|mobile|sim(?: card)?|camera|projector|walkie[- ]?talkie|scanner|printer|motor ?(?:bike|cycle)|ল্যাপটপ|কম্পিউটার|ট্যাব(?:লেট)?|ফোন|মোবাইল|সিম|ক্যামেরা|প্রজেক্টর|স্ক্যানার|প্রিন্টার|মোটরসাইকেল)'
/** "Who has the store's laptop?", "স্টোরের ল্যাপটপটা এখন কার কাছে": not who looks after such things */
const WHO_HAS_IT = new RegExp(
  [
    `^(?:and )?who(?:['’]s| is| has| have| got| uses| keeps| holds) (?:got |using |holding |keeping )?(?!my )(?:the |our |that |an? )?(?:[\\p{L}'’]+ ){0,2}${DEVICE}s?(?: (?:now|right now|at the moment|with (?:him|her|them)))?[^\\p{L}]*$`,
    `^(?!(?:amar|আমার) )(?:[\\p{L}\\p{M}]+ ){0,3}${DEVICE}(?: ?(?:ta|gul[ao]|টা|গুল[োা]))?(?: (?:ekhon|akhon|এখন))? (?:kar|কার) (?:ka(?:chh?|s)e|hate|name|কাছে|হাতে|নামে)(?: (?:ekhon|akhon|a(?:chh?|s)e|thake|এখন|আছে|থাকে))*[^\\p{L}\\p{M}]*$`,
    // "কার কাছে কয়টা ল্যাপটপ দেওয়া আছে"
    `^(?:kar|কার) (?:ka(?:chh?|s)e|hate|name|কাছে|হাতে|নামে) (?:(?:kon|koy ?ta|koto ?gul[ao]|কোন|কয় ?টা|কত ?গুল[োা]) )?${DEVICE}(?: (?:dewa|deya|দেওয়া))?(?: (?:a(?:chh?|s)e|আছে))?[^\\p{L}\\p{M}]*$`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Ki ki kagoj lagbe?" asks for what is to be brought, and not which papers are on file. */
const NEEDS_PAPERS = new RegExp(
  [
    '^(?:(?:and|so|ar|আর) )?(?:(?:what|which) (?:papers?|documents?) (?:do i|should i|will i|must i|are|is) (?:need(?:ed)?|bring|give|submit)(?: (?:to bring|for (?:it|that)))?',
    '(?:ki ki|ki|kon kon|কী কী|কি কি|কী|কি|কোন কোন) (?:kago(?:j|z)(?: ?potro)?|documents?|papers?|কাগজ(?: ?পত্র)?|ডকুমেন্ট) (?:lagbe|lage|dite hobe|ante hobe|লাগবে|লাগে|দিতে হবে|আনতে হবে))[^\\p{L}\\p{M}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** 999 is the country's number for an ambulance, the fire service and the police. */
const HELP_FIRST = (boss: string) =>
  `If somebody is hurt or in danger, get help at once: tell ${boss}, and call **999**.`

const A_LIMB = 'hand|finger|arm|leg|foot|head|eye'
/** "Matha pichu" is per head, and "পায়" gets something. */
const LIMB_IN_BANGLA =
  '(?<![\\p{L}\\p{M}])(?:(?:ha+t|a+ngul|matha(?! ?pi)|chokh?|mukh|kopal|হাত|আঙ্?গ?ুল|মাথা(?! ?পি)|চোখ|মুখ|কপাল)(?:e|er|te|r|ে|ের|তে|র)?|pa+|পা)(?![\\p{L}\\p{M}])'
/** As people write that it was cut, burnt, broken or crushed: a stem with whatever tense behind it. */
const IS_HARMED = [
  'ke+t|kaita|pur[ei]|pu[iy]r|ve?ng|va[iy]?ng|bha?e?ng|fete|phete|fat[sc]|thetl|chapa (?:kh|por|la)',
  'কেট|কাইট|কাটছ|পুড়|পুইড়|ভেঙ|ভাঙ|ভাইঙ|ফেট|ফাটছ|থেতল|থেঁতল|চাপা (?:খ|প|ল)',
].join('|')
const NEEDLE = 'sui|needle|pin|সুই|সুঁই|সুচ|পিন'
const IS_IN = 'dhuk[sceg]|dhuik|fut[sce]|phut[sce]|bi(?:n)?dh|ঢুক[ছসে]|ঢুইক|ফুট[ছসে]|বিঁধ|বিধ'
const HAS_HAPPENED = 'ho(?:i|ye|y)?(?:s|ch)|ghot|হ(?:ই|য়ে)[ছস]|ঘট'
/** "I cut my hand", "amar haat keteche machine e", "angul e sui dhukse", "Moriom fainted" */
const IS_HURT = new RegExp(
  [
    `\\b(?:cut|hurt|burn(?:t|ed)?|broke|injured|crushed|pierced|pricked)\\b.{0,20}\\b(?:${A_LIMB})s?\\b`,
    `\\b(?:${A_LIMB})s?\\b.{0,20}\\b(?:bleed(?:s|ing)|is cut|got cut|burnt|hurt|injured|crushed|stuck|caught)\\b`,
    `\\bneedle\\b.{0,20}\\b(?:in|into|through)\\b.{0,12}\\b(?:${A_LIMB})s?\\b`,
    '\\b(?:am|is|are|was|got) (?:badly )?(?:hurt|injured|bleeding|unconscious|shocked)\\b|\\bfainted\\b|\\bpassed out\\b|\\bcollapsed\\b|\\belectric shock\\b',
    "\\b(?:had|been|was|is) an accident\\b|\\bfell (?:down|off|from) (?:the |a )?(?:stairs|ladder|roof|machine)\\b|\\bcan(?:no|[’']?)t breathe\\b",
    `${LIMB_IN_BANGLA}.{0,20}(?<![\\p{L}\\p{M}])(?:${IS_HARMED})`,
    `${LIMB_IN_BANGLA}.{0,20}(?:${NEEDLE}).{0,12}(?:${IS_IN})|(?:${NEEDLE}).{0,20}${LIMB_IN_BANGLA}.{0,12}(?:${IS_IN})`,
    `machine.{0,12}${LIMB_IN_BANGLA}.{0,12}(?:atk|আটক)|মেশিন.{0,12}${LIMB_IN_BANGLA}.{0,12}আটক`,
    `(?:rokto|রক্ত) (?:por|jhor|ber|পড়|ঝর|বের)|(?<![\\p{L}\\p{M}])(?:accident|durghotona|অ্যাক্সিডেন্ট|এক্সিডেন্ট|দুর্ঘটনা) (?:${HAS_HAPPENED})`,
    '(?<![\\p{L}\\p{M}])(?:chot|aghat|betha|batha|চোট|আঘাত|ব্যথা) (?:pa[iy](?:s|ch)|pey?e(?:s|ch)|পাই[ছস]|পেয়ে[ছস])|(?:current|shock|কারেন্ট|শক) (?:kha[iy]|khey|খাই|খেয়)',
    '(?:siri|chh?ad|moi|সিঁড়ি|ছাদ|মই) (?:theke|থেকে) (?:por|পড়)',
    "(?<!\\p{L})(?:agun|fire) (?:lag|leg|dhor)|আগুন (?:লা?গ|লেগ|ধর)|\\b(?:there(?:[’']s| is) a|caught) fire\\b(?! (?:drill|safety|exit|door|training|inspection|licen))",
    '(?:ojnan|oggan|behush|অজ্ঞান|বেহুঁশ) ho|(?:অজ্ঞান|বেহুঁশ) হ|(?:matha|মাথা) (?:ghure|ঘুরে) (?:por|পড়)',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
/** Then it is the reason for a wish: "my hand is hurt, I need leave tomorrow", "tell Nusrat that Sumi cut her hand". */
const WANTS_MORE =
  /^(?:tell|ask|write|message|add|note)\b|\b(?:leave|off|home|late|chh?uti|bol[oe]n?|janao)\b|ছুটি|বলো|বলেন|জানাও/iu

const MOST_NAMED = 4

async function whoseJobIs(work: Work, topic: Topic, but?: string) {
  const colleagues = (await colleaguesToAsk(work)).filter(({ id }) => id !== but)
  const found = TOPICS[topic].jobs.map(job => colleagues.filter(({ jobTitle }) => job.test(jobTitle)))
  // where somebody does the salaries, others in HR may not see them
  const { sees } = TOPICS[topic] as { sees?: MethodName }
  const able = sees && work.whoMay(sees)
  return (
    found.map(some => some.filter(({ id }) => !able || able.includes(id))).find(some => some.length) ?? []
  )
}

/** Whoever asks may be the one: nobody who was found has a job that is closer to it. */
function isMoreLikely(work: Work, topic: Topic, own: string, found: { jobTitle: string }[]) {
  const { jobs, sees } = TOPICS[topic] as { jobs: readonly RegExp[]; sees?: MethodName }
  const placeOf = (title: string) => jobs.findIndex(job => job.test(title))
  const place = placeOf(own)
  const isNearer = found.every(({ jobTitle }) => place < placeOf(jobTitle))
  return place >= 0 && isNearer && (!sees || work.whoMay(sees).includes(work.me.id))
}

/** Who would know what isn't on file about somebody: "Farhana Akter or Shafiqul Islam". */
export const peopleStaff = async (work: Work) => (await staffFor(work, 'papers')) || 'a People admin'

export const bookkeepers = async (work: Work) => (await staffFor(work, 'money')) || 'whoever keeps the books'

const staffFor = async (work: Work, topic: Topic) =>
  joinNames(
    (await whoseJobIs(work, topic)).slice(0, 2).map(({ id, name }) => work.person(id, name)),
    'or',
  )
