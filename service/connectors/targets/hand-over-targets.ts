/*
 * Counts the targets that somebody answers for, tells who may take them over, and passes them on
 * by writing the new person's id into by. Counting and passing both go through madeBy, so the
 * count falls to 0 once they are passed.
 */
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { notify } from '../../notify'
import { everyone, whoMay } from '../../people'
import { Targets } from './target-records'

/** They belong to the company and outlive their maker: somebody else answers for them, or removes them. */
export const targetsToHandOver = {
  key: 'connectors',
  label: 'Tools outside that they connected, which get news of the company',
  count: (call: ReadCall, by: string) => madeBy(call, by).length,
  takers: (call: ReadCall) => whoMay(call, 'connectors.target.delete'),
  pass(call: ChangeCall, from: string, to: string) {
    // Taken before the loop, since madeBy finds none of them afterwards and the message still
    // needs their names.
    const targets = madeBy(call, from)
    for (const { id } of targets) call.records(Targets).change(id, { by: to })
    notify(call, {
      ...{ to, kind: 'security', event: 'connectors.target', about: from, link: 'settings.connectors' },
      text: `You answer for what ${everyone(call).nameOf(from)} connected: ${targets.map(({ name }) => name).join(', ')}. Remove what isn’t the company’s.`,
    })
  },
}

const madeBy = (call: ReadCall, person: string) =>
  call
    .records(Targets)
    .find()
    .filter(({ by }) => by === person)
