/*
 * Picks one of three sets of install instructions from the kind of device and draws it in a shared
 * frame. Only the Android way loads anything: it asks for the current release and turns that into
 * a download link, a waiting state or a browser fallback. The iPhone way is fixed text, and the
 * computer way hands the visitor over to a phone with a QR code.
 */
import { ArrowRight, Download, Share, Smartphone, SquarePlus } from 'lucide-react'
import type { ReactNode } from 'react'
import { readAndroidRelease } from '../../core/android-release'
import { deviceKind } from '../../core/device'
import { packageSizeText } from '../../core/sizes'
import { useLoaded } from '../../core/use-loaded'
import { QrCode } from '../../ui/qr-code'
import { PRIMARY } from '../frame/controls'

/**
 * The three are function declarations, so they are hoisted and can be named here above their
 * bodies. As `const` arrows they would throw when this line runs.
 */
const WAYS = { android: OnAndroid, iphone: OnIphone, computer: OnComputer }

/** The way to the app that fits this device. */
export function InstallCard() {
  // The capital letter matters: JSX takes `Way` as a component, while a lower-case name would
  // become an HTML tag. As a component of its own, `OnAndroid` runs its loading hook only on
  // Android.
  const Way = WAYS[deviceKind()]
  return (
    <section
      aria-label="Install"
      className="mt-8 w-full rounded-xl border border-line bg-card p-5 text-reading leading-relaxed shadow-raised"
    >
      <Way />
    </section>
  )
}

function OnAndroid() {
  // Three outcomes are kept apart: `undefined` while loading, `null` when there is no release, and
  // otherwise the release itself.
  const { data: release, error } = useLoaded(readAndroidRelease, [], { live: false })
  // The strict test for `null` lets the loading state through to the download view below. A loose
  // `!release` would flash the fallback at everyone until the answer came.
  if (release === null || error !== undefined)
    return (
      <p>
        <b>The Android app is almost ready.</b> Until then, open <b>{location.host}</b> in Chrome and choose{' '}
        <b>Add to Home screen</b> from the menu.
      </p>
    )
  // While loading, the link is already in place but inert: `aria-disabled` only announces that,
  // and `preventDefault` is what stops the click. Empty parts of the version line are filtered
  // out, so version 1.4 with no size text reads "Version 1.4" without a trailing comma.
  return (
    <>
      <p className="flex items-center gap-3.5">
        <span className="grid size-11 shrink-0 place-items-center rounded-lg bg-violet-soft text-violet-ink">
          <Smartphone className="size-5" aria-hidden="true" />
        </span>
        <span>
          <span className="block font-semibold">VexoKX for Android</span>
          <span className="block text-muted text-sm">
            {release
              ? [`Version ${release.versionName}`, packageSizeText(release.size)].filter(Boolean).join(', ')
              : 'Checking the latest version'}
          </span>
        </span>
      </p>
      <a
        href="/app/vexokx-android.apk"
        download
        aria-disabled={!release}
        onClick={event => release || event.preventDefault()}
        className={`${PRIMARY} mt-4 w-full`}
      >
        <Download aria-hidden="true" />
        Download for Android
      </a>
      <p className="mt-3 text-compact text-muted">
        Open the file when it's done. If your phone asks, allow installs from your browser.
      </p>
    </>
  )
}

function OnIphone() {
  return (
    <>
      <p className="font-semibold">Add VexoKX to your Home Screen</p>
      <ol className="mt-3 space-y-3">
        <Step number={1}>
          Tap <Share role="img" aria-label="Share" className="inline size-[18px] text-[#0A84FF]" />{' '}
          <b>Share</b> in Safari.
        </Step>
        <Step number={2}>
          Choose <SquarePlus aria-hidden="true" className="inline size-[18px]" /> <b>Add to Home Screen</b>,
          then Add.
        </Step>
      </ol>
    </>
  )
}

const Step = ({ number, children }: { number: number; children: ReactNode }) => (
  <li className="flex gap-3">
    <span className="num grid size-6 shrink-0 place-items-center rounded-full bg-surface font-semibold text-xs">
      {number}
    </span>
    <span>{children}</span>
  </li>
)

function OnComputer() {
  // Built from the current origin, so the code leads a phone to the same host, scheme and port
  // that the computer has open.
  const address = `${location.origin}/app`
  return (
    <div className="flex gap-5 max-sm:flex-col sm:items-center">
      <QrCode text={address} size={132} />
      <div>
        <p className="font-semibold">Scan with your phone</p>
        <p className="mt-1 text-muted">
          Point your phone's camera at the code to open the download page there. Android and iPhone both work.
        </p>
        <a
          href={address}
          target="_blank"
          rel="noreferrer"
          className="mt-2 inline-flex min-h-11 items-center gap-1.5 font-medium text-violet-ink hover:underline"
        >
          Open the download page
          <ArrowRight className="size-4" aria-hidden="true" />
        </a>
      </div>
    </div>
  )
}
