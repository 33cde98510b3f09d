import { ChevronLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '../../ui/button'
import { PagePart } from '../../ui/entry-key'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { useFocusHeir } from '../../ui/use-focus-heir'

export interface ScreenHead {
  title: string
  desc?: string
  /** the way to the level above */
  back?: { to: string; go(): void }
}

/** One level of the setup: the list of parts, a part, or what opens inside one. */
export function SetupScreen({ title, desc, back, children }: ScreenHead & { children: ReactNode }) {
  const screen = useFocusHeir<HTMLDivElement>()
  return (
    <PagePart value={title}>
      <Page key={title} width="read">
        <div ref={screen}>
          {back && (
            <div data-tour="setup-back" className="mb-2 -ml-3">
              <Button variant="ghost" size="sm" onClick={back.go}>
                <ChevronLeft /> {back.to}
              </Button>
            </div>
          )}
          <PageHeader title={title} {...(desc && { desc })} />
          {children}
        </div>
      </Page>
    </PagePart>
  )
}
