import type { ComponentType, ReactNode } from 'react'
import type { PageProps } from '../core/client-module'
import { NotLoaded } from '../ui/not-loaded'
import { Page } from '../ui/page'
import { TimeBootProvider } from './time-boot-provider'
import './tours'
import { useTimeBoot } from './use-time-boot'

/** A page of Time, which opens once the record is there that all of them share. */
export function inTime(Content: ComponentType<PageProps>) {
  return (props: PageProps) => (
    <TimeBootProvider>
      <OnceLoaded>
        <Content {...props} />
      </OnceLoaded>
    </TimeBootProvider>
  )
}

function OnceLoaded({ children }: { children: ReactNode }) {
  const { boot, error, reload } = useTimeBoot()
  if (boot) return children
  return (
    <Page width="read">
      <NotLoaded title="Time didn't load" rows={6} error={error} retry={reload} />
    </Page>
  )
}
