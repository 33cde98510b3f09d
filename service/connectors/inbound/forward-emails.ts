/*
 * Takes a batch of emails posted by an outside script, brings their fields to one form and hands
 * them to takeEmails. The whole body is checked first, so one bad field refuses the batch.
 */
import { z } from 'zod'
import { as } from '../../kernel/arguments'
import { takeEmails } from '../../leads'
import type { Hook } from './hook'
import { sentText } from './sent-text'

/**
 * Too long is cut, not refused: of a subject with 400 characters, 300 stay.
 */
const text = (longest: number) => sentText.transform(sent => sent.slice(0, longest))
const FIELDS = z.object({
  emails: z
    .array(
      z.object({
        id: sentText.pipe(z.string().min(1).max(200)),
        from: text(300),
        replyTo: text(300),
        isOwn: z
          .boolean()
          .nullish()
          .transform(isOwn => isOwn ?? undefined),
        subject: text(300),
        text: text(10_000),
        at: z.iso.datetime({ offset: true }).transform(at => new Date(at).toISOString()),
      }),
    )
    .max(100, 'Send up to 100 emails at a time.'),
})

/** What a script at the mail provider sends every few minutes, also when there is nothing. */
export const forwardEmails: Hook = {
  label: 'Forward lead emails',
  module: 'leads',
  run: (call, sent) => takeEmails(call, as('body', FIELDS).check(sent).emails),
}
