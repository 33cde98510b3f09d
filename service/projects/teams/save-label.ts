/*
 * Saves and deletes labels, which belong to one team or, with an empty `teamId`, to everybody;
 * each change first passes `managesLabels`.
 */
import type { LabelSave } from '../../../model/projects/methods'
import { normText } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { sightOf } from '../sight'
import { Labels, labels } from './teams'

export function saveLabel(call: ChangeCall, { id, ...fields }: LabelSave): string {
  const before = id ? needManagedLabel(call, id) : undefined
  // Later spreads win: what was sent, then what is stored, then the defaults. A red label sent
  // with only a new name stays red.
  const label = { ...NEW_LABEL, ...before, ...fields }
  // `needManagedLabel` checked the team that the label is in; this checks the one it will be in,
  // so moving it takes rights over both.
  checkManages(call, label.teamId)
  // The same name may stand in another team, kind or group. The label itself is skipped, or saving
  // it unchanged would be refused.
  const namesake = [...labels(call).values()].find(
    other =>
      other.id !== id &&
      other.kind === label.kind &&
      other.teamId === label.teamId &&
      other.group === label.group &&
      normText(other.name) === normText(label.name),
  )
  if (namesake) refuse(`There is a label “${namesake.name}” already.`)
  const records = call.records(Labels)
  return (before ? records.change(before.id, fields) : records.add(label)).id
}

const NEW_LABEL = { color: 'gray', kind: 'issue' as const, teamId: '', group: '', about: '' }

/** Items leave it out from then on. */
export function deleteLabel(call: ChangeCall, id: string) {
  needManagedLabel(call, id)
  call.records(Labels).remove(id)
}

function needManagedLabel(call: ReadCall, id: string) {
  const label = labels(call).get(id)
  return label && managesLabels(call, label.teamId) ? label : refuse(NOT_YOURS, 'forbidden')
}

function checkManages(call: ReadCall, teamId: string) {
  if (!managesLabels(call, teamId)) refuse(NOT_YOURS, 'forbidden')
}

const NOT_YOURS = "Admins change everyone's labels, and a team's lead those of the team."

function managesLabels(call: ReadCall, teamId: string) {
  const { isAdmin, managed } = sightOf(call)
  return teamId ? managed.has(teamId) : isAdmin
}
