/*
 * Loads a job's links and offers the actions that change them. Each action runs through `saving`,
 * which calls the server, puts the returned link into the loaded list, shows a toast and answers
 * true or false. Callers such as the dialogs rely on that answer to decide whether to close, and
 * don't need to catch errors themselves.
 */
import { toast } from 'sonner'
import type { ApplicantSource } from '../../../../model/hiring/application'
import type { JobLink, LinkPart } from '../../../../model/hiring/link'
import { errorOrRetry } from '../../../core/error-texts'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'

export interface NewLink {
  source: ApplicantSource
  label: string
  /**
   * 0 stands for no spend, as `NewLinkDialog` sends it.
   */
  spend: number
  hide: LinkPart[]
}

/** A job's links and what can be changed of them; each change answers whether it went through. */
export function useLinks(job: string) {
  const {
    data: links,
    setData,
    error,
    reload,
  } = useLoaded(() => rpc('hiring.links', job), [job], { live: false })

  // Replaces the link with the same id in place, which keeps the order, or appends it when new.
  // The default covers a list that hasn't loaded yet.
  const put = (link: JobLink) =>
    setData((now = []) =>
      now.some(({ id }) => id === link.id)
        ? now.map(one => (one.id === link.id ? link : one))
        : [...now, link],
    )
  // `done` sees the link as the server returned it, and an empty text means no success toast.
  // Failures are turned into an error toast and false, so the promise doesn't reject when a
  // request fails.
  const saving = async (work: () => Promise<JobLink>, done: (link: JobLink) => string) => {
    try {
      const link = await work()
      put(link)
      const text = done(link)
      if (text) toast.success(text)
      return true
    } catch (failure) {
      toast.error(errorOrRetry(failure))
      return false
    }
  }
  const change = (id: string, part: Parameters<typeof updateLink>[1], done: string) =>
    saving(
      () => updateLink(id, part),
      () => done,
    )
  // One call serves both directions: the returned `archived` tells which way it went. Stopping
  // offers Undo, which calls this again with `isUndone` set, so that the reversal doesn't raise a
  // toast of its own.
  const turn = (id: string, isUndone = false) =>
    saving(
      () => rpc('hiring.link.archive', id),
      ({ archived }) => {
        if (isUndone) return ''
        if (!archived) return 'Link started again. It counts where people come from.'
        // Shown directly because it needs an action button; the empty return keeps `saving` from
        // adding a second toast.
        toast('Link stopped. Old shares open the job page without a source.', {
          duration: 6000,
          action: { label: 'Undo', onClick: () => turn(id, true) },
        })
        return ''
      },
    )
  return {
    links,
    error,
    reload,
    make: ({ source, label, spend, hide }: NewLink) =>
      saving(
        () => rpc('hiring.link.create', job, source, label, spend, { hide }),
        () => 'Link ready. Copy it or download the QR code.',
      ),
    setOpens: (id: string, hide: LinkPart[]) =>
      change(
        id,
        { hide },
        hide.includes('details')
          ? 'Saved. The link opens on sign-in, then the form.'
          : 'Saved. The link opens on the job page.',
      ),
    rename: (id: string, label: string) => change(id, { label }, 'Link renamed'),
    // A spend of 0 counts as clearing it, and the message says so.
    setSpend: (id: string, spend: number) =>
      change(id, { spend }, spend ? 'Spend saved. Cost per hire uses it.' : 'Spend cleared'),
    // Wrapped so that callers can't pass the `isUndone` flag.
    turn: (id: string) => turn(id),
  }
}
export type Links = ReturnType<typeof useLinks>

/**
 * The type limits an update to these three fields, and each may be sent alone. `change` takes its
 * parameter type from here.
 */
const updateLink = (id: string, part: Partial<Pick<JobLink, 'hide' | 'label' | 'spend'>>) =>
  rpc('hiring.link.update', id, part)
