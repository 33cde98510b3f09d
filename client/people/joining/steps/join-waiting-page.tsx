/*
 * Tells a joiner who has sent everything what comes next: approval, an email, then signing in. It
 * only displays the company and email it is given and makes no calls of its own.
 */
import type { Joiner } from '../../../../model/people/joining'
import { Button } from '../../../ui/button'
import { PagePreview } from '../../../ui/page-preview'

/** What happens after somebody has signed and sent their details. */
export function JoinWaitingPage({ joiner: { company, email } }: { joiner: Joiner }) {
  // `as const` keeps each entry a pair of title and text. Without it a title could be an element
  // as far as the types know, and wouldn't do as a `key`. For that use the titles also have to
  // differ.
  const next = [
    ['They approve you', 'Usually within a day.'],
    [
      'One email',
      <>
        To <strong className="font-medium text-foreground">{email}</strong>, with your first steps and
        courses.
      </>,
    ],
    ['Sign in to VexoKX', 'With that same email. We send a code, no password.'],
  ] as const
  // `role="status"` lets screen readers announce the change, as this replaces the steps without a
  // page load. The app link opens in a new tab so that this page stays; "Done" leaves it.
  return (
    <div role="status" className="mx-auto max-w-[600px] pb-12">
      <PagePreview id="p-sent" />
      <p className="mt-4 font-medium text-sm text-violet-ink">Signed and sent</p>
      <h1 className="mt-1 font-semibold text-2xl tracking-[-0.02em]">Waiting for approval</h1>
      <p className="mt-2 text-muted text-reading">
        {company.name}'s owner or People admin checks your details, usually within a day. There's nothing for
        you to do.
      </p>
      <ol aria-label="What happens next" className="my-8 grid gap-4">
        {next.map(([title, text], place) => (
          <li key={title} className="flex gap-3">
            <span className="num grid size-6 shrink-0 place-items-center rounded-full bg-surface text-muted text-xs">
              {place + 1}
            </span>
            <div>
              <p className="font-medium text-reading">{title}</p>
              <p className="text-muted text-sm">{text}</p>
            </div>
          </li>
        ))}
      </ol>
      <div className="flex flex-wrap gap-3 *:h-11 *:px-6 max-sm:*:w-full">
        <Button asChild variant="outline">
          <a href="/app" target="_blank" rel="noreferrer">
            Get the app <span className="text-muted">(optional)</span>
          </a>
        </Button>
        <Button asChild>
          <a href="/">Done</a>
        </Button>
      </div>
    </div>
  )
}
