/*
 * Splits one order about listed people into a separate message for each of their managers. The
 * people come from the last answer and are grouped by manager. For each group the order is
 * reworded with real names and read again through `usesFor`, as if it had been typed that way. The
 * result mixes uses with notes on people for whom nothing is sent, or is a single refusal.
 */
import { givenName, joinNames } from '../../../../model/names'
import { everyone } from '../../../people'
import { namesMeant, whoseLine } from '../after-answer/people-listed'
import { AND_MORE, lastMeant, pointsTold } from '../after-answer/points-told'
import type { Piece } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking, UsesFor } from '../thinking'
import { TELLS } from './not-for'
import { writesToOthers } from './says-nothing'

/**
 * "Whose probation is ending soon?", "ask their bosses if we should confirm them": each manager of those who were listed reads of their
 * own people. Whom the asker leads, nobody else has to answer for.
 */
export async function toTheirManagers(thinking: Thinking, usesFor: UsesFor): Promise<Piece[]> {
  const { call, turn, asked } = thinking
  const text = comparable(asked.text).trim()
  const { tells, rest = '', told = '' } = THEIR_MANAGERS.exec(text)?.groups ?? {}
  if (!tells && !told) return []
  const { list, nameOf } = everyone(call)
  const points = pointsTold(lastMeant(turn.messages))
  const colleagueIn = whoseLine(call)
  // Names that `namesMeant` finds in the last skill message come first; only when it gives nothing
  // are they read from the lines told.
  const names = new Set(
    namesMeant(
      call,
      turn.messages.findLast(({ who }) => who === 'skill'),
    ) ?? points.flatMap(line => colleagueIn(`- ${line}`) ?? []),
  )
  const people = list.filter(({ id }) => id !== call.me.id && names.has(nameOf(id)))
  // A list that was cut short would leave some managers out unnoticed, so it is refused whole, as
  // are more than five people.
  if (!people.length || people.length > MOST || points.some(line => AND_MORE.test(line)))
    return [{ text: WHOSE_MANAGERS }]
  // People without a manager share the key undefined and so form one group of their own.
  const managers = new Set(people.map(({ managerId }) => managerId))
  const pieces: Piece[] = []
  for (const managerId of managers) {
    const theirs = people.filter(one => one.managerId === managerId)
    const whole = joinNames(theirs.map(({ id }) => nameOf(id)))
    const manager = nameOf(managerId)
    if (managerId === call.me.id || !manager) {
      // Put in front, so that notes stand before the uses whatever order the managers come in.
      pieces.unshift({
        text: managerId
          ? `You lead ${whole} yourself.\n\n`
          : `Nobody is entered as the manager of ${whole}.\n\n`,
      })
      continue
    }
    const short = joinNames(theirs.map(({ id }) => givenName(nameOf(id))))
    // With Sumi led by Nusrat, "ask their boss if we should confirm them" becomes "ask Nusrat if
    // we should confirm Sumi".
    const wish = tells ? `${tells} ${manager} ${ofThem(rest, short)}` : `${manager} ke ${ofThem(told, short)}`
    const { uses } = await usesFor(thinking.asIf(wish))
    const [use, ...others] = uses
    const skill = turn.skills.find(({ name }) => name === use?.skill)
    // Returning here drops the pieces gathered for earlier managers too, so the order is never
    // carried out for only some of them.
    if (!use || others.length || !skill || !writesToOthers(skill)) return [{ text: WHOSE_MANAGERS }]
    const { topic: _, ...values } = use.values
    // If the second reading lost the names, the manager couldn't tell who is meant, so they are
    // put in front.
    const isNamed = String(values.what).includes(short)
    pieces.push({
      use: isNamed ? use : { ...use, values: { ...values, what: `About ${short}: ${values.what}` } },
    })
  }
  return pieces
}

const MOST = 5

const ofThem = (text: string, names: string) =>
  text.replace(THEIRS, `${names}’s`).replace(THEM, names).replace(THEM_IN_BANGLA, `${names} ke`)
const THEIRS = /(?<!\p{L})their(?!\p{L})/giu
const THEM = /(?<!\p{L})(?:them|they)(?!\p{L})/giu
const THEM_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:ta|o|e)der|(?:তা|ও|এ)দের)(?: ?(?:ke|কে))?(?![\\p{L}\\p{M}])',
)

const THEIR_MANAGERS = writtenSo(
  `^(?:(?:and|also|please|pls) )*(?<tells>${TELLS.replace('<verb>', '<_>')}) (?:each of )?their (?:line )?(?:managers?|boss(?:es)?|supervisors?)(?!\\p{L}) ?(?<rest>.*)$`,
  '|^(?:(?:ar|আর) )?(?:o|ta|e|ও|তা|এ)(?:der|দের) (?:manager|boss|supervisor|ম্যানেজার|বস|সুপারভাইজার) ?(?:(?:ra|der|রা|দের) ?(?:ke|কে)?|ke|কে) (?<told>.+)$',
)
const WHOSE_MANAGERS =
  'I sent nothing, as I can’t tell who leads each of them. Tell me whom to write to, such as “Tell Nusrat …”, or ask me “Who is Sumi’s manager?” first.'
