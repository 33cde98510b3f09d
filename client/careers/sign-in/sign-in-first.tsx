/*
 * Shows a notice with the sign-in sheet over it, for pages that need a candidate. The caller
 * supplies the words and takes over in onDone.
 */
import { useEffect, useState } from 'react'
import { candApi } from '../cand-api'
import { PRIMARY } from '../frame/controls'
import { NoticePage } from '../frame/notice-page'
import { SiteFrame } from '../frame/site-frame'
import { SignInSheet } from './sign-in-sheet'

interface SignInFirstProps {
  title: string
  body: string
  /** the page to which Google's sign-in comes back */
  next: string
  onDone(): void
}

/** In place of a page that belongs to somebody who isn't signed in. */
export function SignInFirst({ title, body, next, onDone }: SignInFirstProps) {
  // Open from the start; once closed, the notice's button brings it back.
  const [isOpen, setOpen] = useState(true)
  const [google, setGoogle] = useState(false)
  // Google appears only when the config says so. If that request fails, signing in by email
  // remains.
  useEffect(() => {
    candApi.config().then(
      ({ google }) => setGoogle(google),
      () => {},
    )
  }, [])
  return (
    <SiteFrame company={null}>
      <NoticePage
        title={title}
        body={body}
        action={
          <button type="button" className={PRIMARY} onClick={() => setOpen(true)}>
            Sign in
          </button>
        }
      />
      <SignInSheet open={isOpen} onOpenChange={setOpen} onDone={onDone} next={next} google={google} />
    </SiteFrame>
  )
}
