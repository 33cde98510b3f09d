/*
 * Confirms an interview from a link and shows how that turned out. The request goes out through
 * `useAnswer` as the page loads, without a button to press. Until there is an answer the page
 * shows either loading or the failure with a retry; afterwards it shows the result.
 */
import { CheckCircle } from '../../ui/check-circle'
import { candApi } from '../cand-api'
import { DISPLAY, LEAD, PRIMARY, SECONDARY } from '../frame/controls'
import { NotShown } from '../frame/not-shown'
import { LoadingPage } from '../frame/notice-page'
import { SiteFrame } from '../frame/site-frame'
import { linkTo } from '../frame/site-path'
import { formatDhakaTime } from '../frame/site-times'
import { useAnswer } from '../use-answer'
import { useTitle } from '../use-title'

/** Where the link of an invitation leads: to open it says that they come. */
export function RsvpLinkPage({ link }: { link: string }) {
  useTitle('Interview')
  // `link` is also passed as the key of the request, next to the function that makes it.
  const { data: answer, error, retry } = useAnswer(() => candApi.confirmByLink(link), link)
  // The answer is looked at before the error, so an error can't hide a confirmation that is
  // already there.
  if (!answer)
    return error ? (
      <NotShown
        title="This link has expired"
        {...{ error, retry }}
        action={
          <a {...linkTo('/me')} className={PRIMARY}>
            My applications
          </a>
        }
      />
    ) : (
      <LoadingPage label="Confirming" />
    )
  const { rsvp, company, job, startsAt } = answer
  // Opening the link doesn't guarantee a yes: any other `rsvp` in the answer leaves the circle
  // unchecked and says the interview is off.
  const isComing = rsvp === 'yes'
  return (
    <SiteFrame company={{ name: company, logo: '' }}>
      <div className="ap-enter m-auto flex flex-col items-center py-16 text-center">
        <CheckCircle checked={isComing} size={56} tone="good" />
        <h1 className={`${DISPLAY} mt-5`}>
          {isComing ? "You're confirmed" : "This interview isn't on any more"}
        </h1>
        <p className={`${LEAD} mt-4`}>
          {job} interview
          <br />
          <strong className="text-foreground">{formatDhakaTime(startsAt, true)}</strong> (Dhaka time)
        </p>
        <a {...linkTo('/me')} className={`${SECONDARY} mt-8`}>
          My applications
        </a>
      </div>
    </SiteFrame>
  )
}
