import type { ReactNode } from 'react'
import type { SocialBoot } from '../../model/social/methods'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { NotLoaded } from '../ui/not-loaded'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'

interface SocialFrameProps {
  /** stands there until the page itself does */
  title: string
  width?: 'read'
  /** `reload` is for what a page goes on with; otherwise it hears of changes */
  children(boot: SocialBoot, reload: () => Promise<void>): ReactNode
}

/** Brings each page of Social the accounts, the campaigns and what its reader may do. */
export function SocialFrame({ title, width, children }: SocialFrameProps) {
  const { data: boot, error, reload } = useLoaded(() => rpc('social.boot'), [], { seenAs: 'social.boot' })
  if (boot) return children(boot, reload)
  return (
    <Page width={width}>
      <PageHeader title={title} />
      <NotLoaded rows={5} error={error} retry={reload} />
    </Page>
  )
}
