import type { ReactNode } from 'react'
import { Spinner } from '../../ui/spinner'
import { DISPLAY, LEAD } from './controls'
import { lastShown, SiteFrame } from './site-frame'

/** Keeps the look of the page before it. Short waits show nothing. */
export const LoadingPage = ({ label = 'Loading' }: { label?: string }) => (
  <SiteFrame {...lastShown}>
    <p role="status" className="ap-wait m-auto flex items-center gap-3 text-muted">
      <Spinner />
      {label}
    </p>
  </SiteFrame>
)

interface NoticePageProps {
  title: string
  body: string
  action?: ReactNode
}

/** All that a page has to say, in the middle of it. */
export const NoticePage = ({ title, body, action }: NoticePageProps) => (
  <div className="ap-enter m-auto flex max-w-[440px] flex-col items-center py-16 text-center">
    <h1 className={DISPLAY}>{title}</h1>
    <p className={`${LEAD} mt-4`}>{body}</p>
    {action && <div className="mt-8">{action}</div>}
  </div>
)
