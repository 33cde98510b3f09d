/*
 * Holds the frame and the small parts that the device cards share. DeviceCard sets one head in two
 * ways: in an open, tinted section for the device in hand, or in the button of a Fold for another.
 * QrBlock and CopyLinkButton both lead to the address that appDownloadLink makes for a kind, one
 * by camera and one by clipboard.
 */
import { ChevronDown, type LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import type { DeviceKind } from '../../core/device'
import { Button } from '../../ui/button'
import { Fold } from '../../ui/form/fold'
import { QrCode } from '../../ui/qr-code'
import { appDownloadLink, copyAppLink } from './download-page'

/**
 * Not the type of the same name in device-card-props.ts, which the cards receive; this one is what
 * they pass on to the frame.
 */
interface DeviceCardProps {
  icon: LucideIcon
  title: string
  line: string
  /** for the device in hand: open, and standing out */
  isHere: boolean
  children: ReactNode
}

export function DeviceCard({ icon: Icon, title, line, isHere, children }: DeviceCardProps) {
  // Made of spans because the folded form puts it inside a button, where HTML allows no block
  // elements such as div or p.
  const head = (
    <>
      <span className="grid size-9 shrink-0 place-items-center rounded-md bg-surface text-muted">
        <Icon className="size-[18px]" aria-hidden="true" />
      </span>
      <span className="min-w-0 grow">
        <span className="block font-medium">{title}</span>
        <span className="block text-compact text-muted">{line}</span>
      </span>
    </>
  )
  if (isHere)
    return (
      <section className="rounded-lg bg-violet-soft p-3">
        <div className="flex items-center gap-3">{head}</div>
        <div className="mt-3">{children}</div>
      </section>
    )
  // The chevron turns with the aria-expanded of an ancestor that has the class group. No class
  // here sets that, so it has to come from Fold.
  return (
    <Fold
      buttonClassName="no-hit w-full gap-3 p-3"
      contentClassName="px-4 pb-3"
      head={
        <>
          {head}
          <ChevronDown
            className="size-4 shrink-0 text-faint transition-transform group-aria-expanded:rotate-180"
            aria-hidden="true"
          />
        </>
      }
    >
      {children}
    </Fold>
  )
}

export const Steps = ({ children }: { children: ReactNode }) => (
  <ol className="list-decimal space-y-1 pl-5 [&_svg]:mx-0.5 [&_svg]:inline [&_svg]:size-4">{children}</ol>
)

/** Hands the download page over to a phone's camera. */
export const QrBlock = ({ kind, label }: { kind: DeviceKind; label: string }) => (
  <div className="flex items-center gap-3">
    <QrCode text={appDownloadLink(kind)} />
    <div>
      <p className="font-semibold">{label}</p>
      <p className="mt-1 text-compact text-muted">
        Point the camera at the code to open the download page there.
      </p>
    </div>
  </div>
)

/**
 * If the clipboard refuses, copyAppLink shows the link itself in a toast, so the page around this
 * needs a Toaster.
 */
export const CopyLinkButton = ({ kind, phone }: { kind: DeviceKind; phone: string }) => (
  <Button variant="outline" onClick={() => copyAppLink(kind)}>
    Copy the link for {phone}
  </Button>
)
