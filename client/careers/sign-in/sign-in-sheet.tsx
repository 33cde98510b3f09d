/*
 * Puts the current step of signing in into a sheet, whose title, description and body come
 * together from one hook.
 */
import { SiteSheet } from '../frame/site-sheet'
import { type SignInOptions, useCandidateSignIn } from './use-candidate-sign-in'

interface SignInSheetProps extends SignInOptions {
  onOpenChange(open: boolean): void
}

/**
 * The hook needs open too: it tries a stored token whenever that turns true.
 */
export function SignInSheet({ onOpenChange, ...options }: SignInSheetProps) {
  const { title, desc, body } = useCandidateSignIn(options)
  return (
    <SiteSheet open={options.open} onOpenChange={onOpenChange} title={title} desc={desc}>
      {body}
    </SiteSheet>
  )
}
