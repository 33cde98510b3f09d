/*
 * Shows a second page in a sheet over the open one, from the right on a desktop and from the
 * bottom otherwise. The gesture hook hands over a target, which is kept in state and passed to the
 * router through a copy of the app context, so that the page inside takes the peeked route for its
 * own. In that copy, going somewhere closes the sheet and then moves the whole app, while Back
 * just closes the sheet.
 */
import { ArrowRight } from 'lucide-react'
import { useEffect, useState } from 'react'
import { AppCtx, type Go, useApp } from '../../core/app-context'
import type { PeekTarget } from '../../core/peek-link'
import { Button } from '../../ui/button'
import { InnerPage } from '../../ui/entry-key'
import { Kbd } from '../../ui/kbd'
import { mergeClasses } from '../../ui/merge-classes'
import { CloseButton } from '../../ui/panel-parts'
import { Sheet, SheetContent, SheetTitle } from '../../ui/sheet'
import { useIsDesktop } from '../../ui/use-media'
import { PageBoundary } from '../app/boundaries'
import { PageRouter } from '../app/page-router'
import { usePeekGestures } from './use-peek-gestures'

/** A look at the page that something leads to, without leaving the open one. */
export function PeekPanel() {
  const app = useApp()
  const isDesktop = useIsDesktop()
  const [isOpen, setOpen] = useState(false)
  // `visit` rises by one with each look and is the key of the inner page, so a second look at the
  // same page mounts it afresh instead of keeping its old state.
  const [{ to, visit }, setPeek] = useState<{ to: PeekTarget; visit: number }>({ to: app.route, visit: 0 })
  const close = () => setOpen(false)
  // Closing here is needed besides the effect below: a move from one record to another of the same
  // page leaves `route.page` as it is, and the effect would not run.
  const go: Go = (...where) => {
    close()
    app.go(...where)
  }

  usePeekGestures({
    isOpen,
    allows: app.allows,
    open(next) {
      setPeek({ to: next, visit: visit + 1 })
      setOpen(true)
    },
    close,
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: closes when the page behind it changes
  useEffect(close, [app.route.page])

  // `data-drill` makes a press inside the sheet count as page content for `chooseDirection`, so a
  // page opened from here can slide in as a push.
  return (
    <Sheet open={isOpen} onOpenChange={setOpen}>
      <SheetContent
        side={isDesktop ? 'right' : 'bottom'}
        halo={false}
        closes={false}
        data-peek-panel=""
        data-drill=""
        aria-describedby={undefined}
        onOpenAutoFocus={event => event.preventDefault()}
        className={mergeClasses(
          'gap-0 overflow-clip p-0 [--above-tabs:0px] [--below-tabs:var(--sa-bottom)]',
          isDesktop ? 'sm:max-w-[680px]' : 'h-[88dvh] pt-4',
        )}
      >
        <SheetTitle className="sr-only">Peek</SheetTitle>
        <div className="flex h-11 shrink-0 items-center gap-1 border-line border-b pr-3 pl-5 text-compact text-muted">
          {isDesktop ? (
            <span className="flex items-center gap-1.5">
              Peek · <Kbd>Space</Kbd> to close
            </span>
          ) : (
            'Preview'
          )}
          <Button size="sm" variant="ghost" className="ml-auto" onClick={() => go(to.page, to.params)}>
            Open full page
            <ArrowRight />
          </Button>
          <CloseButton className="relative top-auto right-auto" />
        </div>
        <div className="min-h-0 grow">
          <AppCtx value={{ ...app, route: to, go, back: close }}>
            <InnerPage value={`peek ${visit}`} key={visit}>
              <PageBoundary onHome={close}>
                <PageRouter />
              </PageBoundary>
            </InnerPage>
          </AppCtx>
        </div>
      </SheetContent>
    </Sheet>
  )
}
