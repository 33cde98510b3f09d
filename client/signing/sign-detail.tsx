import { ChevronLeft } from 'lucide-react'
import { useApp } from '../core/app-context'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { Button } from '../ui/button'
import { NotLoaded } from '../ui/not-loaded'
import { Page } from '../ui/page'
import { PaperPages } from '../ui/paper/paper-pages'
import { RecordTitle } from '../ui/record-title'
import { ScrollRegion } from '../ui/scroll-region'
import { ErrorState } from '../ui/states'
import { useIsPhone } from '../ui/use-media'
import { SignHeading } from './sign-heading'
import { SignPanel } from './sign-panel'
import { useFiling } from './use-filing'

/** A paper to sign, and how far its signing is. */
export function SignDetail({ id }: { id: string }) {
  const { back } = useApp()
  const { data: request, error, reload } = useLoaded(() => rpc('sign.get', id))
  useFiling(request, reload)
  const isPhone = useIsPhone()
  return (
    <Page>
      <RecordTitle t={request?.title} />
      <Button variant="ghost" size="sm" className="mb-4 -ml-2 text-muted" onClick={() => back('sign')}>
        <ChevronLeft />
        Signatures
      </Button>
      {request && error && <ErrorState compact title="The newest didn't load" error={error} retry={reload} />}
      {request ? (
        <div className="@container">
          <div className="grid gap-x-10 gap-y-5 xl:@3xl:grid-cols-[minmax(0,1fr)_360px] xl:@3xl:grid-rows-[auto_1fr]">
            <SignHeading {...request} />
            <SignPanel request={request} reload={reload} />
            <ScrollRegion
              aria-label="The document"
              className="min-w-0 rounded-lg border border-line bg-surface sm:max-h-[78vh] sm:min-h-[420px] sm:p-5 xl:@3xl:col-start-1 xl:@3xl:row-span-2 xl:@3xl:row-start-1"
            >
              <PaperPages
                paper={request.paper}
                isToRead={isPhone && !request.paper.isWide}
                className="mx-auto max-w-[820px]"
              />
            </ScrollRegion>
          </div>
        </div>
      ) : (
        <NotLoaded error={error} retry={reload} />
      )}
    </Page>
  )
}
