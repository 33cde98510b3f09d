/*
 * Turns a request to pass on somebody's leads, or those that nobody has, into one proposal that
 * reassigns them. The patterns at the top feed `freeOnesGiven`, which both `hears` and `readsAll`
 * try on the text; `hears` falls back on `leadsHandedOver`. `run` then loads the leads and goes
 * through its refusals in order, so that the proposal at its end can rely on a permitted asker,
 * known takers and a list short enough to confirm. The undo map written there is also what
 * `justGiven` reads later, when the same leads are to go to somebody else.
 */
import type { Lead } from '../../../model/leads/lead'
import { joinNames } from '../../../model/names'
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { seenIn } from '../../kernel/as-seen'
import { handedOver } from '../../kernel/handed-over'
import {
  act,
  needed,
  notInPart,
  oneOf,
  skill,
  somebody,
  somePart,
  someText,
  Unclear,
  undoBy,
  type Work,
  wordOf,
} from '../../kernel/skill'
import { openLeads } from './find-lead'
import { givenOnTo } from './given-on-to'
import { nameOf } from './lead-skills'
import { whoRunsSales } from './who-runs-sales'

/**
 * The word caught as `part` ("new", "two") is judged in `run`: it passes where it is the count of
 * all the leads, and otherwise leads to a refusal.
 */
const leadsHandedOver = handedOver('(?:open )?(?:(?<part>\\p{L}{3,15}) )?leads', '(?:leads?|লিড)')

const OF_NOBODY_SAID = [
  ...['new', 'unassigned', 'untaken', 'unowned', 'nobody', 'no one', 'without an owner'],
  ...['notun', 'keu ney nai', 'karo na', 'karo kache nai', 'নতুন', 'কেউ নেয়নি', 'কারো না'],
]
/**
 * Shared by `FREE_LEADS`, which lets it follow the word "leads", and by `NOBODYS`, which takes it
 * as proof that nobody has them. A phrase added here therefore works in both.
 */
const OF_NOBODY =
  '(?:(?:that |which )?(?:nobody|no ?one) (?:has|took|owns|called)(?: (?:taken|called))?(?: yet)?|(?:that |which )?(?:have|has|with) (?:nobody|no ?one|no (?:owner|seller))(?: yet)?|without (?:an? |any)?(?:owner|seller|body|one)(?: yet)?)'
/**
 * The last word on whether leads without an owner are meant: `freeOnesGiven` gives up where this
 * finds nothing, and `which` uses it as its form.
 */
const NOBODYS = writtenSo(
  wordOf(
    OF_NOBODY,
    'new|un(?:assigned|taken|owned)|notun|keu n[ei]y?e? ?n(?:ai|i)|karo (?:(?:kach?h?e|name|hate) )?(?:na|n[ae]i)|নতুন|কেউ নেয়নি|কারো (?:(?:কাছে|নামে|হাতে) )?(?:না|নাই|নেই)',
  ),
)
/**
 * One or two words. The first lookahead keeps "ogula" or "egulo" from being read as a name, the
 * second keeps a joining word out of it, so that "Fahim and Tasnim" can't yield the name "Fahim
 * and".
 */
const NAME =
  '(?!(?:[oe]|sh?e|ও|সে|এ)(?:i|ই)? ?(?:gul|গুল))[\\p{L}\\p{M}.]+(?: (?!(?:and|ar|o|er|আর|ও|এবং) )[\\p{L}\\p{M}.]+)?'
const NAMES = `${NAME}(?:(?:, ?| and | ar | o | আর | ও | এবং )${NAME})+`
/**
 * Wider than its name: "all the leads" matches as well, which is why `NOBODYS` is tested on what
 * was caught.
 */
const FREE_LEADS = `(?:(?:the|all|both|two|2|of|our|those) )*(?:(?:new|free|open|un(?:assigned|taken|owned|claimed)) )*leads?(?: ${OF_NOBODY})?`
const KARO_NAI =
  '(?:(?:karo|কারো) (?:(?:kach?h?e|name|hate|কাছে|নামে|হাতে) )?(?:n[ae]i|na|নাই|নেই|না)|(?:keu|কেউ) (?:n[ei]y?e?|নে?য়?) ?(?:nai|ni|নাই|নি))'
/**
 * In "notun je lead gula karo kache nai ogula", `KARO_NAI` matches behind "lead gula" and the last
 * group takes "ogula", which leaves the name after it clean. `KARO_NAI` may also stand before the
 * word for leads.
 */
const FREE_IN_BANGLA = `(?:(?:notun|sh?ob|je|jei|jegul[ao]|নতুন|সব|যে|যেগুল[োা]) )*(?:${KARO_NAI} )?(?:(?:emon|erokom|এমন) )?(?:leads?|লিড) ?(?:gul[aoi]|গুল[োাি])?(?: ${KARO_NAI})?(?:,? (?:[oe]|sh?e|ও|সে|এ)(?:i|ই)? ?(?:gul|গুল)[\\p{L}\\p{M}]*)?`
const GIVE_IN_BANGLA =
  '(?:(?:diye|দিয়ে|kore|করে) )?(?:d(?:ao|en|in|io)|kor(?:o|en|un)|দ(?:াও|েন|িন|িও)|কর(?:ো|েন|ুন))'
/** "Give the two leads nobody has yet to Fahim", "notun je lead gula karo kache nai ogula Fahim ke dao" */
const GIVES_FREE = [
  `^(?:please |pls )?(?:give|assign|hand|pass|move) (?:out )?(?<free>${FREE_LEADS}) (?:over )?to (?<who>${NAME})[\\s.!]*$`,
  `^(?<free>${FREE_IN_BANGLA}) (?<who>${NAME}) ?(?:ke|কে) ${GIVE_IN_BANGLA}[\\s.!।]*$`,
].map(form => writtenSo(form))
/** "Split the new leads between Fahim and Tasnim", "new leads nobody has called yet? split them between …" */
const SPLITS = [
  `^(?:(?<told>${FREE_LEADS})[?.,:; ]+)?(?:please |pls )?(?:split|divide|share|distribute|hand out)(?: (?:up|out))? (?<free>${FREE_LEADS}|them|those|these)(?: (?:up|equally|evenly|fairly))? (?:between|among(?:st)?) (?<among>${NAMES}?)(?: (?:equally|evenly|fairly))?[\\s.!]*$`,
  `^(?<free>${FREE_IN_BANGLA}) (?<among>${NAMES}) ?(?:er|r|এর|ের|র) (?:mod+h?[ey]|maj[eh]+|মধ্যে|মাঝে) (?:(?:sh?oman|equal|সমান) )?(?:bh?ag|vag|ভাগ) ${GIVE_IN_BANGLA}[\\s.!।]*$`,
].map(form => writtenSo(form))

/**
 * Splits are tried before gifts to one person. "Split the new leads between Fahim and Tasnim"
 * gives which "free", who "Fahim" and among "Fahim and Tasnim": `who` has to be filled in any
 * case, so the first of the names stands in for it.
 */
function freeOnesGiven(text: string) {
  const split = SPLITS.map(form => form.exec(text)?.groups).find(Boolean)
  const { free = '', who } = split ?? GIVES_FREE.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
  // Both pieces are tested together, since in "new leads nobody has called yet? split them between
  // …" `free` is just "them", and `told` holds the words that count.
  if (!NOBODYS.test(`${split?.told ?? ''} ${free}`)) return undefined
  const [first] = split?.among?.split(AND) ?? []
  const taker = who ?? first
  return taker ? { which: 'free', who: taker, ...(split?.among && { among: split.among }) } : undefined
}
const AND = / ?, ?| (?:and|ar|o|আর|ও|এবং) /iu

export const handOverLeads = skill({
  name: 'leads_hand_over',
  title: 'Give all leads of a seller to another',
  module: 'leads',
  by: 'legacy:apiAssign',
  asked: [
    "Give {from}'s leads to {who}",
    'Move all open leads of {from} to {who}',
    "Pass {from}'s leads on to {who}",
    '{from} এর লিডগুলো {who} কে দিয়ে দাও',
    '{from} এর সব লিড {who} কে দাও',
    "Give all of {from}'s leads to {who}",
    'Give all {which} leads to {who}',
    '{which} লিডগুলো {who} কে দাও',
  ],
  // The free ones come first, and `part` is left out of the values where no word was caught for
  // it.
  hears(text) {
    const free = freeOnesGiven(text)
    if (free) return free
    const { part, ...said } = leadsHandedOver(text)
    return said.who ? { ...said, ...(part && { part }) } : undefined
  },
  readsAll(text) {
    const free = freeOnesGiven(text)
    // no word of how they are given out narrows them down
    return free && { ...free, from: undefined, part: undefined }
  },
  takes: {
    from: somebody('whose leads they are now'),
    which: {
      ...oneOf('those that nobody has yet', {
        free: OF_NOBODY_SAID,
      }),
      form: NOBODYS,
    },
    who: needed(somebody('who takes them'), 'Who takes them?'),
    among: someText('only where several take a part each: all their names, as in “Fahim and Tasnim”'),
    part: somePart,
  },
  // Keeps whose leads they were and changes the taker. `run` then finds that `from` has none left
  // and goes on with those that were just given.
  next(text, { from, which }) {
    const who = givenOnTo(text)
    return who ? { skill: 'leads_hand_over', values: { from, which, who } } : undefined
  },
  async run(work, { from: seller, which, who, part, among }) {
    // The empty id equals the owner of a lead that nobody has, so the filters by owner below serve
    // both cases.
    const from = seller ?? (which ? { id: '', name: 'nobody' } : undefined)
    if (!from) throw new Unclear('from', { question: 'Whose leads?', options: [] })
    const { me, leads, next } = await openLeads(work)
    if (!me.admin)
      return { text: `Ask ${await whoRunsSales(work)} to give these on: sellers don’t hand leads over.` }
    // A name that fits nobody, or several people, becomes undefined here. `isSeller` is false for
    // it, and the whole split is refused instead of leaving one taker out.
    const takers = among
      ? among.split(AND).map(name => only(work.called(me.team, one => one.name, name)))
      : [who]
    const isSeller = (one?: { id: string }) => me.team.some(({ id }) => id === one?.id)
    if (among && !takers.every(isSeller))
      return {
        text: `I can't tell who each of “${among}” is among those with access to Leads, so I prepared nothing.`,
      }
    if (!isSeller(who))
      return { text: `${who.name} has no access to Leads: an owner gives it in Roles and access.` }
    const page = work.link('All leads', 'leads.list')
    // Counts the leads of `from`, whoever that is. With two of them, "two", "2" and "both" each
    // mean all, so the request goes on; "three" would be a part, and is refused below.
    const free = leads.filter(({ owner }) => owner === from.id).length
    // "the two leads nobody has yet", where there are two
    const isAll = part && [NUMBERS[free - 1], String(free), free === 2 ? 'both' : undefined].includes(part)
    // A seller together with `which` ("Rafi's new leads") is a part of that seller's leads, too.
    const some = (isAll ? undefined : part) ?? (seller && which && 'new')
    if (some)
      return notInPart(
        some,
        `I hand over one lead that you name, or all of a seller. Choose others in ${page}, and hand them out there.`,
      )
    // The leads that were just given count where `from` has none now. If `from` is also the taker,
    // they go back; otherwise those that the taker has already are dropped.
    const own = leads.filter(({ owner }) => owner === from.id)
    const given = own.length ? [] : await justGiven(work, from.id, leads)
    const isBack = from.id === who.id
    const theirs = own.length ? own : given.filter(({ owner }) => owner !== who.id)
    if (isBack ? own.length : given.length && !theirs.length)
      return { text: `Those are with ${who.name} already: see ${page}.` }
    // Twenty leads still pass, twenty-one don't.
    if (next || theirs.length > AT_ONCE)
      return {
        text: `These are too many to give on from here. Choose them in ${page}, and hand them out there.`,
      }
    if (!theirs.length)
      return { text: seller ? `${seller.name} has no open lead.` : 'Every open lead has somebody.' }
    // States who should have each lead at that moment: the present owners for the proposal, the
    // new takers for its undo.
    const seenWith = (ownerOf: (lead: Lead) => string) =>
      seenIn('legacy:apiBoot', [{ lean: true }], {
        leads: theirs.map(lead => ({ id: lead.id, owner: ownerOf(lead) })),
      })
    const whose = seller
      ? `${plural(theirs.length, 'lead')}${isBack ? ' back' : ` of ${seller.name}`}`
      : plural(theirs.length, 'new lead')
    // one after the other, so that nobody gets two more
    const takerOf = new Map(theirs.map(({ id }, place) => [id, takers[place % takers.length] ?? who]))
    // `justGiven` returns leads of a single owner, so the first one names the holder for "instead
    // of" in the title. The undo of such a change goes back to `from`, not to this holder.
    const [holder = ''] = isBack ? [] : given.map(({ owner }) => owner)
    return {
      acts: [
        act(
          'legacy:apiAssign',
          [Object.fromEntries(Array.from(takerOf, ([id, taker]) => [id, taker.id])), ''],
          {
            title: among
              ? `Split ${whose} between ${joinNames(takers.flatMap(one => one?.name ?? []))}`
              : `Give ${whose} to ${who.name}${holder && ` instead of ${nameOf(me, holder)}`}`,
            details: theirs.map(({ id, name, biz }) => ({
              k: (among && takerOf.get(id)?.name) || 'Lead',
              v: [name, biz].filter(Boolean).join(', '),
            })),
            show: { page: 'leads.list', params: {} },
            seen: seenWith(({ owner }) => owner),
            undo: {
              ...undoBy('legacy:apiAssign', [
                Object.fromEntries(theirs.map(({ id, owner }) => [id, isBack ? owner : from.id])),
                '',
              ]),
              seen: seenWith(({ id }) => takerOf.get(id)?.id ?? who.id),
            },
            // who gets them is told, and sees them from then on
            weight: 'access',
          },
        ),
      ],
      isWritten: true,
    }
  },
})

/**
 * Undefined for an empty list as well as for more than one.
 */
const only = <One>([one, ...others]: One[]) => (others.length ? undefined : one)

/** "Give Fahim's leads to Tasnim", "no, Mahmud", "give them to Fahim", once that is done: those that Tasnim was given. */
async function justGiven(work: Work, from: string, leads: Lead[]) {
  // The first argument of the undo maps each lead to its owner before the handover. After Fahim's
  // two leads went to Tasnim it holds Fahim twice, so asking for Fahim's leads again finds both.
  const [{ fn, undo } = {}] = await work.ask('vexo.done', work.thread)
  const before = ((fn === 'legacy:apiAssign' && undo?.args[0]) || {}) as Record<string, string>
  const given = leads.filter(({ id }) => before[id] === from)
  // After a split they have several owners, and then nothing is returned, since "instead of" could
  // name no single holder.
  return new Set(given.map(({ owner }) => owner)).size === 1 ? given : []
}

/**
 * The place is one less than the number: `NUMBERS[free - 1]` is "two" for 2, and undefined for 0
 * or above ten.
 */
const NUMBERS = ['one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine', 'ten']

/** Whoever says yes sees each of them. */
const AT_ONCE = 20
