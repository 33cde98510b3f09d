import { everyone, teamOf } from '../../../people'
import type { Use } from '../engine'
import { slotsOf } from '../reading/slots-of'
import type { Thinking, UsesFor } from '../thinking'
import { isOwnTeam } from './groups-named'
import { peopleNamed } from './people-named'

/**
 * "Who is absent in Nusrat's team?" is what she would ask of "my team", as far as that can be narrowed to a group: it is understood
 * so, and told of hers.
 */
export async function ofTheirTeam(thinking: Thinking, usesFor: UsesFor) {
  const { call, turn, request } = thinking
  const { text } = request
  const [team, ...others] = teamsOf(request)
  const [person, ...namesakes] = team ? peopleNamed(call, team.lead).people : []
  if (!team || others.length || !person || namesakes.length) return undefined
  const { uses: plain } = await usesFor(thinking)
  if (plain.some(use => isAskedOfTeams(thinking, use))) return undefined
  const own = /[\u0980-\u09ff]/.test(text.slice(team.at, team.end)) ? 'আমার টিম' : 'my team'
  const theirs = thinking.asIf(text.slice(0, team.at) + own + text.slice(team.end))
  const { uses, isFound } = await usesFor(theirs)
  const groupOf = ({ skill, values }: Use) =>
    slotsOf(turn.skills.find(({ name }) => name === skill)).find(
      ([name, { kind }]) => kind === 'group' && isOwnTeam(String(values[name] ?? '')),
    )?.[0] ?? ''
  if (!uses.length || !uses.every(groupOf)) return undefined
  const name = everyone(call).nameOf(person.id)
  if (teamOf(call, person.id).every(id => id === person.id))
    return { text: `Nobody reports to ${name}, so I can't tell who is in that team.` }
  const named = uses.map(use => ({
    ...use,
    values: { ...use.values, [groupOf(use)]: `${name}'s team` },
  }))
  return { thinking: theirs, uses: named, isFound }
}

/** "How much does Nusrat's team earn?" isn't told by what she does: the team, where an answer is about nobody but its leader. */
export function teamLeftOut(thinking: Thinking, use: Use) {
  const { turn, request } = thinking
  const slots = slotsOf(turn.skills.find(({ name }) => name === use.skill))
  const isOfTeam = slots.some(([name, { kind }]) => kind === 'group' && use.values[name])
  const [team] = isOfTeam || isAskedOfTeams(thinking, use) ? [] : teamsOf(request)
  return team && request.text.slice(team.at, team.end)
}

/** Each with the name of whoever leads it. */
const teamsOf = ({ text, people }: Thinking['request']) =>
  people.flatMap(({ text: lead, at, end }) => {
    const [behind] = TEAM.exec(text.slice(end)) ?? []
    if (behind) return { lead, at, end: end + behind.length }
    const [before] = TEAM_OF.exec(text.slice(0, at)) ?? []
    return before ? { lead, at: at - before.length, end } : []
  })

/** "Who is in {who}'s team?" takes the one who leads it. */
const isAskedOfTeams = ({ turn }: Thinking, { skill: name }: Use) => {
  const skill = turn.skills.find(one => one.name === name)
  return skill?.asked.some(asked => /\{who\}(?:'s| এর) (?:team|টিম)/.test(asked)) ?? false
}

/** What stands behind the name: "Nusrat's team", "nusrat apar line e", "রুবেলের টিমে" */
const TEAM = new RegExp(
  `^(?: ?(?:bh?ai|vai|apa|apu|sir|madam|mam|ভাই|আপা|আপু|স্যার|ম্যাডাম))?(?:['’]?s| ?(?:er|r|এর|ের|র))? (?:${[
    'team|line|section|people|guys|workers|operators|crew|staff|lok(?:jon)?',
    'টিম|লাইন|সেকশন|দল|লোকজন|লোক',
  ].join('|')})(?=(?:['’]s|ের|র|ে)?(?![\\p{L}\\p{M}]))`.normalize('NFKC'),
  'iu',
)
const TEAM_OF = /(?<!\p{L})(?:the )?(?:team|line|section|people|crew) of $/iu
