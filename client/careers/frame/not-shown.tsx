/*
 * Draws the page that stands in when another one couldn't be loaded. It separates a request that
 * got no answer, which can be tried again, from an error that did get one, where the caller's own
 * title and action apply.
 */
import type { ReactNode } from 'react'
import { isUnanswered } from '../../core/rpc'
import { siteErrorText } from '../cand-api'
import { SECONDARY } from './controls'
import { NoticePage } from './notice-page'
import { SiteFrame } from './site-frame'

interface NotShownProps {
  title: string
  error: unknown
  retry(): void
  action?: ReactNode
}

/** Why a page isn't there. A line that dropped says nothing about the job. */
export function NotShown({ title, error, retry, action }: NotShownProps) {
  // Decides title and button together: when cut off, the caller's `title` and `action` are both
  // left aside for the retry.
  const isCutOff = isUnanswered(error)
  return (
    <SiteFrame company={null}>
      <NoticePage
        title={isCutOff ? 'This page didn’t load' : title}
        body={siteErrorText(error)}
        action={
          isCutOff ? (
            <button type="button" onClick={retry} className={SECONDARY}>
              Try again
            </button>
          ) : (
            action
          )
        }
      />
    </SiteFrame>
  )
}
