/*
 * Fills the step's invitation text with invented applicant details and shows it as the message an
 * applicant would read. Mode, link, place, group and length come from the step through
 * withCallDefaults, while the name, the time and a second set of meeting details are samples.
 */
import { addDays, todayBd } from '../../../../model/dates'
import { callWhenText } from '../../../../model/hiring/call-times'
import { fillInvite, inviteTextOf, meetingLines, withCallDefaults } from '../../../../model/hiring/invite'
import type { Job } from '../../../../model/hiring/job'
import type { CallStep } from '../../../../model/hiring/steps'
import { useAuth } from '../../../core/auth'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'

/** The invitation with made-up details, as an applicant would get it. */
export function InvitePreview({ step, job: { title, url, roleId } }: { step: CallStep; job: Job }) {
  const company = useAuth()?.boot.company.name ?? 'our company'
  // Until the careers site has loaded, the text shows "[careers page]". After that it shows the
  // site's own address if published, and otherwise the job's url.
  const { data: site } = useLoaded(() => rpc('hiring.careers.get'), [], { live: false })
  const { mode, meetLink, place, group, minutes } = withCallDefaults(step)
  const job = title || 'the job'
  // The sample call falls two days from today at 11:00, so the preview shows an upcoming date
  // whenever it is opened.
  const text = fillInvite(inviteTextOf(step, roleId), {
    ...{ name: 'Rina', job, company },
    when: callWhenText(`${addDays(todayBd(), 2)}T11:00`, minutes),
    ...meetingLines(
      { mode, link: meetLink, place, groupName: group ? "Blue (you'll meet a few other applicants)" : '' },
      {
        link: 'https://meet.google.com/abc-defg-hij',
        place: 'our office',
        byPhone: 'We call you on 01712-345678.',
      },
    ),
    confirm: "[ Yes, I'll be there ]  [ I need another time ]",
    careers: site ? (site.published ? site.url : url) : '[careers page]',
  })
  return (
    <section className="rounded-md bg-surface p-4 text-sm">
      <h3 className="mb-2 font-medium text-compact text-muted">What they get</h3>
      <p className="font-medium">Subject: Live call for {job}: please confirm</p>
      <p className="mt-2 whitespace-pre-line [overflow-wrap:anywhere]">{text}</p>
    </section>
  )
}
