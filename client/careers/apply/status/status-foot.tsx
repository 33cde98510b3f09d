/*
 * Offers the link to the other applications and, while this one is undecided, a withdrawal in two
 * presses. The first press puts a question in place of the button; confirming it sends the request
 * and hands the returned application to `replace`. Whether the question is open, the request is
 * out or an error is showing is kept here.
 */
import { useState } from 'react'
import { isUndecided } from '../../../../model/hiring/application'
import { candApi, siteErrorText } from '../../cand-api'
import { QUIET, SECONDARY } from '../../frame/controls'
import { linkTo } from '../../frame/site-path'
import type { OwnApplication } from '../use-application'

/** The way to one's other applications, and out of this one. */
export function StatusFoot({ own: { application, replace } }: { own: OwnApplication }) {
  const { id, status, job } = application
  const [isAsking, setAsking] = useState(false)
  const [isBusy, setBusy] = useState(false)
  const [error, setError] = useState('')
  const withdraw = async () => {
    // Turns off the confirming button, so a second press can't send the request again while the
    // first is out.
    setBusy(true)
    setError('')
    try {
      replace(await candApi.withdraw(id))
      // Reached only on success; after a failure the question stays open, so the applicant can try
      // again.
      setAsking(false)
    } catch (error) {
      setError(siteErrorText(error))
    }
    // Runs either way, because the `catch` doesn't throw again.
    setBusy(false)
  }
  return (
    <div className="mt-10 flex flex-col items-center gap-2">
      <a {...linkTo('/me')} className={SECONDARY}>
        My applications
      </a>
      {isUndecided(status) && !isAsking && (
        <button type="button" className={QUIET} onClick={() => setAsking(true)}>
          Withdraw my application
        </button>
      )}
      {isAsking && (
        <div className="mt-4 w-full rounded-xl border border-line bg-card p-5 text-center">
          <p className="text-base">Withdraw from {job.title}? This can't be undone.</p>
          <div className="mt-4 grid grid-cols-2 gap-3">
            <button type="button" className={SECONDARY} onClick={() => setAsking(false)}>
              Keep it
            </button>
            <button type="button" className={`${SECONDARY} text-bad`} disabled={isBusy} onClick={withdraw}>
              Withdraw
            </button>
          </div>
        </div>
      )}
      {error && (
        <p role="alert" className="mt-3 text-bad text-sm">
          {error}
        </p>
      )}
    </div>
  )
}
