/*
 * Answers who can open salaries, money, compliance or people admin, or what one named person can
 * open. `hears` picks up questions about pay by pattern and yields a topic and perhaps a person.
 * `run` then fetches the people, the role setup and the company plan together, drops those who
 * can't sign in, and tests the rest against the rights in `OPENED`, using the standing that
 * `standingOf` builds. With a person the reply is about them alone; without one it lists everybody
 * who qualifies.
 */
import { outranks, ROLE_LABELS } from '../../../model/access'
import { HAS_COMPLIANCE } from '../../../model/compliance/rights'
import { RUNS_GRADES } from '../../../model/grades/rights'
import { SEES_MONEY } from '../../../model/money/rights'
import { joinNames } from '../../../model/names'
import { DOES_SALARIES } from '../../../model/payroll/rights'
import type { AccessPerson, RoleSetup } from '../../../model/people/access-page'
import { lackOf, type Right, type Standing } from '../../../model/right'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { oneOf, skill, somebody, someNot } from '../../kernel/skill'

/** What owners ask about most, and what it takes; any of several rights does. */
const OPENED = {
  salaries: { words: 'see what people earn', rights: [DOES_SALARIES, RUNS_GRADES] },
  money: { words: 'open Money', rights: [SEES_MONEY] },
  compliance: { words: 'work in Compliance', rights: [HAS_COMPLIANCE] },
  admin: { words: 'answer for everybody’s records', rights: [{ area: 'people', role: 'admin' }] },
} as const satisfies Record<string, { words: string; rights: Right[] }>

/**
 * Shared by the patterns below and spliced in as text, so backslashes are doubled, and the `\p{L}`
 * needs the `u` flag they are built with. Stems such as `salar` cover salary and salaries, while
 * `pay` must not run on into another letter.
 */
const OTHERS_PAY = '(?:salar|earn|pay(?!\\p{L})|paid|wage|beton|বেতন)'
/** "Does Imran know what Rakib earns?", "Imran ki Rakib er beton dekhte pare?" */
const SEES_PAY = [
  `^(?:can|could|does|may|is) (?!(?:i|we|you|my|our|the|any\\S*|every\\S*|some\\S*|people|nobody)(?!\\p{L}))(.{2,40}?) (?:able to |allowed to )?(?:see|know|look up|find out|look at)(?!\\p{L}).*${OTHERS_PAY}`,
  `^(?!(?:ami|amra|keu|আমি|আমরা|কেউ) )(.{2,40}?) (?:ki|কি) .*${OTHERS_PAY}.* (?:dekhte|jante|দেখতে|জানতে) (?:par|পার)`,
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

/** "Who can see Tanvir's salary?", "Sumi'r beton ke ke dekhte pare?": whoever is named there is no answer. */
const WHO_SEES_PAY = new RegExp(
  `^(?:(?:and|ar|আর) )?who(?: all| else)? (?:(?:can|could|may|is|are|has) )?(?:able to |allowed to )?(?:sees?|knows?|look up|look at)(?!\\p{L}).*${OTHERS_PAY}|${OTHERS_PAY}.* (?:ke(?: ke)?|kara|কে(?: কে)?|কারা) (?:dekhte|jante|dekhe|jane|দেখতে|জানতে|দেখে|জানে)(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

export const whoHasAccess = skill({
  name: 'access_who',
  title: 'Look who has access to something',
  module: 'people',
  by: 'people.access',
  asked: [
    'Who can see the {what}?',
    'Who has access to {what}?',
    'Who is an {what}?',
    'Who can open {what}?',
    'কে কে {what} দেখতে পারে?',
    'Can {who} see the {what}?',
    'Does {who} have access to {what}?',
    'Which access does {who} have?',
    '{who} কি {what} দেখতে পারে?',
    '{what} কার কার কাছে খোলা?',
  ],
  othersAsked: someNot,
  // The who-question is tried first, so where both kinds of pattern fit, a person named in it is
  // not taken for the one whose access is asked about. Text that fits neither gives undefined.
  hears(text) {
    if (WHO_SEES_PAY.test(text)) return { what: 'salaries' }
    // Group 1 is the person who would be looking, not the one whose pay it is: "Does Imran know
    // what Rakib earns?" gives "Imran". Patterns that don't match leave undefined, which
    // `find(Boolean)` skips.
    const who = SEES_PAY.map(said => said.exec(text)?.[1]).find(Boolean)
    return who ? { who, what: 'salaries' } : undefined
  },
  takes: {
    who: somebody('one person; without it, all who have it'),
    what: oneOf('what is open to them; without it, who has which role', {
      salaries: ['salaries', 'salary', 'pay', 'payroll', 'what people earn', 'earns', 'earn', 'বেতন'],
      money: ['money', 'books', 'accounts', 'bank balance', 'হিসাব'],
      compliance: ['compliance', 'filings'],
      admin: ['admin', 'admins', 'people admin', 'অ্যাডমিন'],
    }),
  },
  async run(work, { who, what }) {
    const [people, setup, { company }] = await Promise.all([
      work.ask('people.access'),
      work.ask('people.profiles'),
      work.ask('boot'),
    ])
    const { modules } = company.plan
    // Everything below works on this list, so somebody who has left, or has no sign-in, is neither
    // counted nor reported as having access, whatever their role still says.
    const signedIn = people.filter(({ signIn, hr }) => signIn && hr !== 'Left')
    // One right with nothing lacking is enough: for salaries, either `DOES_SALARIES` or
    // `RUNS_GRADES` will do. The plan's modules are added here because `standingOf` knows only the
    // person and the role setup.
    const hasOne = (person: AccessPerson, rights: readonly Right[]) =>
      rights.some(right => !lackOf(right, { ...standingOf(person, setup), modules }))
    // Without a topic no rights are tested; the role alone decides who is listed.
    const able = signedIn.filter(person =>
      what ? hasOne(person, OPENED[what].rights) : outranks(person.role, 'manager'),
    )
    const page = work.link('Roles and access', 'access')
    if (who) {
      const person = signedIn.find(({ id }) => id === who.id)
      const name = work.person(who.id, who.name)
      // The lookup was in `signedIn`, so a missing person means no usable sign-in, and this must
      // return before `person.role` is read below.
      if (!person) return { text: `${name} can’t sign in: see ${page}.` }
      const can = able.includes(person) ? 'can' : '**can’t**'
      const role = `${name} has the role ${ROLE_LABELS[person.role]}`
      if (what) return { text: `${role}, and ${can} ${OPENED[what].words}. You change that in ${page}.` }
      // No topic was given, so each entry of `OPENED` is tried on this person. Someone with only
      // the money right gets "can open Money"; with no match there is nothing to join, hence the
      // separate wording.
      const opened = Object.values(OPENED).filter(({ rights }) => hasOne(person, rights))
      const all = opened.length
        ? `can ${joinNames(opened.map(({ words }) => words))}`
        : 'sees neither salaries nor the books'
      return { text: `${role}, and ${all}. Everything else stands in ${page}.` }
    }
    return {
      text: [
        `**${plural(able.length, 'person', 'people')}** ${what ? `can ${OPENED[what].words}` : 'have more than a member’s role'}:`,
        ...pointsOf(able, ({ id, name, role }) => `${work.person(id, name)}, ${ROLE_LABELS[role]}`, page),
        `You change that in ${page}.`,
      ].join('\n'),
      found: plural(able.length, 'person', 'people'),
    }
  },
})

/** Their own rules come on top of those of their role. */
function standingOf(
  { role, profileId, rules, perms }: AccessPerson,
  { profiles, builtins }: RoleSetup,
): Omit<Standing, 'modules'> {
  // A profile takes the place of the built-in role instead of adding to it. If `profileId` matches
  // no profile, `base` stays undefined and the built-in is not used as a fallback.
  const base = profileId
    ? profiles.find(({ id }) => id === profileId)
    : builtins.find(one => one.role === role)
  // Later spreads win area by area: if the base gives `people` some other role and the person's
  // own rules say `admin`, the result is `admin`, while areas they don't mention keep the base
  // value. Missing rules on either side spread to nothing.
  return { role, areas: { ...base?.rules.areas, ...rules?.areas }, permissions: perms }
}
