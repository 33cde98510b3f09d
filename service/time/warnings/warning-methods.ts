/*
 * Binds the calls about warnings to the functions that do the work, each with a role, its
 * arguments and a run step. Where a file is involved a prepare step comes first, and run finds its
 * result in call.prepared. What goes back to the client passes through warningView, apart from the
 * opened letter.
 */
import { z } from 'zod'
import {
  WARNING_LEVELS,
  WARNING_TOPICS,
  type WarningLevel,
  type WarningMethods,
  type WarningTopic,
} from '../../../model/time/warnings'
import { as, id, person, reason, text } from '../../kernel/arguments'
import { openedFileData } from '../../kernel/files/file-data'
import { receiveFile } from '../../kernel/files/receive-file'
import { change, type MethodsOf, read } from '../../kernel/method'
import { checkAnswersFor, seesTimeOf } from '../rights'
import { drawWarning } from './warning-letter'
import { Warnings } from './warning-records'
import {
  acknowledgeWarning,
  checkMayWarn,
  issueWarning,
  mayWarn,
  warningView,
  withdrawWarning,
} from './warnings'

const area = 'people'
/**
 * Text is trimmed before it is measured, so ten spaces are no reason. The list of facts may be
 * empty, but a fact in it needs at least one character that isn't a space.
 */
const NEW = z.object({
  personId: z.string().max(80),
  topic: z.enum(Object.keys(WARNING_TOPICS) as [WarningTopic]),
  level: z.enum(Object.keys(WARNING_LEVELS) as [WarningLevel]),
  reason: z.string().trim().min(10).max(4000),
  facts: z.array(z.string().trim().min(1).max(500)).max(50),
  period: z.string().max(80).optional(),
  reviews: z.array(z.string().max(80)).max(100).optional(),
})

export const warningMethods: MethodsOf<WarningMethods> = {
  'warnings.list': read({
    title: "List somebody's warnings",
    may: { area, role: 'member' },
    takes: [person('person')],
    run(call, personId) {
      // Whoever sees this person's time may read on at once; others have to pass the check that
      // they answer for them.
      if (!seesTimeOf(call, personId)) checkAnswersFor(call, personId)
      const items = call.records(Warnings).find({ personId }, { by: 'at', down: true })
      return { items: items.map(warning => warningView(call, warning)), canWarn: mayWarn(call, personId) }
    },
  }),
  'warnings.issue': change({
    title: 'Send a warning',
    may: { area, role: 'manager' },
    takes: [as('warning', NEW)],
    async prepare(call, [warning]) {
      // Checked before the letter is drawn, so that a refused sender causes no drawing.
      // issueWarning checks again, because the awaited work leaves time for the person to change
      // managers.
      checkMayWarn(call, warning.personId)
      return receiveFile(call, await drawWarning(call, warning))
    },
    run: (call, warning) => warningView(call, issueWarning(call, warning, call.prepared)),
  }),
  'warnings.ack': change({
    title: 'Acknowledge a warning',
    may: { area, role: 'member' },
    takes: [id('warning'), text('your side', 2000)],
    run: (call, warning, response) => warningView(call, acknowledgeWarning(call, warning, response)),
  }),
  'warnings.withdraw': change({
    title: 'Withdraw a warning',
    may: { area, role: 'manager' },
    takes: [id('warning'), reason('reason')],
    run: (call, warning, why) => warningView(call, withdrawWarning(call, warning, why)),
  }),
  'warnings.file': read({
    title: "Open a warning's letter",
    may: { area, role: 'member' },
    takes: [id('warning')],
    // The warning is looked up among those that the caller may see, so the letter is no more open
    // than its record.
    prepare: (call, [warning]) => openedFileData(call, call.seen(Warnings).need(warning).file),
    run: call => call.prepared,
  }),
}
