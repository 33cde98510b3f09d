/*
 * Renders the invitation live from the plan, using the same text helpers for each change of the
 * draft. It reads the step's wording, fills in the name, job, time and meeting lines, and puts
 * bracketed words where something is still open. Nothing here changes the plan or sends anything.
 */
import { callWhenText } from '../../../../model/hiring/call-times'
import { fillInvite, inviteTextOf, meetingLines } from '../../../../model/hiring/invite'
import { greetingName } from '../../../../model/names'
import { useAuth } from '../../../core/auth'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { GroupChip } from '../call-badges'
import type { CallDraft } from './use-call-draft'

/** The invitation as the first of those invited gets it. */
export function FilledInvite({
  plan: { people, job, step, mode, draft, startsAt, isGroup },
}: {
  plan: CallDraft
}) {
  const company = useAuth()?.boot.company.name ?? ''
  const site = useLoaded(() => rpc('hiring.careers.get'), [], { live: false })
  // Everybody else in a group sees their own name, but the preview needs just one; without a
  // usable name it greets `there`.
  const [first] = people
  // Blank for a single call, even if the draft still carries a colour, which also hides the chip.
  const groupName = isGroup ? draft.groupName : ''
  // Until a time is picked `startsAt` is empty and the text says `[pick a time]`. The careers link
  // falls back to the job's own address while the site is loading or unpublished.
  const text = fillInvite(inviteTextOf({ ...step, mode }, job.data?.roleId ?? ''), {
    ...{ name: greetingName(first?.name) || 'there', job: job.data?.title ?? '', company },
    when: startsAt ? callWhenText(startsAt, draft.minutes) : '[pick a time]',
    ...meetingLines(
      { ...draft, mode, groupName },
      { link: '[meeting link]', place: '[place]', byPhone: 'We call you on [their number].' },
    ),
    confirm: "[ Yes, I'll be there ]  [ I need another time ]",
    careers: site.data?.published ? site.data.url : (job.data?.url ?? ''),
  })
  return (
    <section data-tour="hs-preview" className="rounded-md bg-surface p-4 text-sm">
      <h3 className="mb-2 flex items-center gap-2 font-medium text-compact text-muted">
        What {people.length > 1 ? 'each candidate gets' : 'they get'}
        {groupName && <GroupChip name={`${groupName} group`} />}
      </h3>
      <p className="whitespace-pre-line [overflow-wrap:anywhere]">{text}</p>
    </section>
  )
}
