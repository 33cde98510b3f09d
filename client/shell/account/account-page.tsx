/*
 * Builds the signed-in person's own account page as a stack of cards. The loaded session decides
 * which sections appear: books, AI consent and data download each have a condition, while
 * identity, time zone, device and deletion sections are placed regardless. Actions either run
 * here, as signing out does, or hand over to another page through go. Importing the tour module is
 * enough to register it, and its steps find their targets through the data-tour and tour values
 * set on the rows and sections below.
 */
import './account-tour'
import {
  Bell,
  ChevronRight,
  LayoutGrid,
  type LucideIcon,
  Monitor,
  MonitorSmartphone,
  Smartphone,
  Trash2,
} from 'lucide-react'
import { Suspense, useState } from 'react'
import { toast } from 'sonner'
import { ROLE_LABELS } from '../../../model/access'
import { VexoConsentRow } from '../../assistant'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { deviceKind } from '../../core/device'
import { getToken } from '../../core/identity'
import { rpc } from '../../core/rpc'
import { tokenStore } from '../../core/sign-in-storage'
import { useVexo } from '../../core/vexo'
import { OwnAccounts } from '../../money'
import { ask } from '../../ui/ask'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { DetailList } from '../../ui/form/detail-list'
import { useStep } from '../../ui/form/use-saving'
import { Card, Row, Section } from '../../ui/layout'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { Skeleton } from '../../ui/skeletons'
import { Together } from '../../ui/together'
import { useIsDesktop } from '../../ui/use-media'
import { TabBarPicker } from '../chrome/tab-bar-picker'
import { DataDownloadCard } from './data-download-card'
import { TimeZoneCard } from './time-zone-card'

/** Who is signed in, how they read times, and this device. */
export function AccountPage() {
  // Both the session and its boot may be missing. Then isOwner is false and hasBooks undefined, so
  // the owner's download and the accounts block are left out instead of the page failing.
  const boot = useAuth()?.boot
  const isOwner = boot?.me.role === 'owner'
  const hasBooks = boot?.company.plan.modules.includes('accounting')
  // the built-in answers leave nothing to allow
  const asksProviders = Boolean(useVexo()?.boot?.consent)
  // The wrapper around OwnAccounts carries the bottom margin, and empty:hidden removes it when
  // that component renders nothing, so no gap remains. The consent row has its own Suspense, so
  // waiting for it shows a 70px placeholder in its card instead of holding back the sections
  // around it.
  return (
    <Page width="read">
      <PageHeader title="My account" desc="Who you are signed in as, your time zone, and this device." />
      <Section>
        <WhoYouAre />
      </Section>
      <Section title="Time zone">
        <TimeZoneCard />
      </Section>
      <Together>
        {hasBooks && (
          <div className="mb-10 empty:hidden">
            <OwnAccounts />
          </div>
        )}
        <Section>
          <ThisDevice />
        </Section>
        {asksProviders && (
          <Section title="AI assistance">
            <Card tour="acct-ai">
              <Suspense fallback={<Skeleton className="h-[70px]" />}>
                <VexoConsentRow />
              </Suspense>
            </Card>
          </Section>
        )}
        {isOwner && (
          <Section title="Your data" tour="acct-data">
            <DataDownloadCard />
          </Section>
        )}
        <DeleteArea />
      </Together>
    </Page>
  )
}

/**
 * Renders nothing until boot is there, which also lets the code below read me and company without
 * further checks.
 */
function WhoYouAre() {
  const boot = useAuth()?.boot
  if (!boot) return null
  const { me, company } = boot
  // A company without a name is handled twice: the role line drops its " at …" part, and the
  // details show a dash. An owner of such a company reads just the role label.
  return (
    <Card>
      <Row data-tour="acct-who">
        <Avatar id={me.id} name={me.name} size={44} />
        <span className="min-w-0">
          <span className="block truncate font-medium text-reading">{me.name}</span>
          <span className="block text-muted text-sm">
            {ROLE_LABELS[me.role]}
            {company.name && ` at ${company.name}`}
          </span>
        </span>
      </Row>
      <div className="border-line border-t px-4 py-3">
        <DetailList
          rows={[
            ['Sign-in email', me.email],
            ['Company', company.name || '–'],
          ]}
        />
      </div>
    </Card>
  )
}

/**
 * Gathers what concerns the device in hand. Two separate tests are at work: deviceKind picks the
 * icon and the wording, while useIsDesktop decides whether the row for choosing tabs is shown.
 */
function ThisDevice() {
  const auth = useAuth()
  const { go, allows } = useApp()
  const isDesktop = useIsDesktop()
  const [picking, setPicking] = useState(false)
  // Whatever deviceKind returns other than 'computer' is worded and drawn as a phone.
  const isComputer = deviceKind() === 'computer'
  const Icon = isComputer ? Monitor : Smartphone
  // The notification row asks allows about the same key that go then opens, so the two have to
  // change together. TabBarPicker stays mounted and is shown through its open prop, with picking
  // as the single source of that state.
  return (
    <Card>
      <Row data-tour="acct-signout">
        <Icon className="size-5 shrink-0 text-muted" aria-hidden="true" />
        <RowText title={`Signed in on this ${isComputer ? 'computer' : 'phone'}`}>
          Sign out here when you're done on a shared device.
        </RowText>
        <Button variant="outline" className="ml-auto shrink-0" onClick={() => auth?.signOut()}>
          Sign out
        </Button>
      </Row>
      <OtherDevices />
      {!isDesktop && (
        <LinkRow icon={LayoutGrid} title="Choose your tabs" onClick={() => setPicking(true)}>
          Which sections sit on the bar at the bottom, on this device
        </LinkRow>
      )}
      {allows('notify.prefs') && (
        <LinkRow
          icon={Bell}
          title="Notification settings"
          tour="acct-notify"
          onClick={() => go('notify.prefs')}
        />
      )}
      <TabBarPicker open={picking} onClose={() => setPicking(false)} />
    </Card>
  )
}

/**
 * Ends the sessions elsewhere and keeps this one. The order is confirm, call the service, store
 * the token, then report.
 */
function OtherDevices() {
  const { busy, step } = useStep()
  const signOut = async () => {
    const isSure = await ask({
      title: 'Sign out all other devices?',
      body: 'You stay signed in here. AI apps that you connected have to be connected again.',
      confirm: 'Sign out the others',
    })
    // The short circuit matters: without a yes in the dialog the call is never sent, and a falsy
    // result from step ends here, before the token is stored or success is announced.
    if (!isSure || !(await step('others', () => rpc('auth.out.others')))) return
    // tabs of other companies were signed out as well, and go on with this one
    tokenStore.set(getToken())
    toast.success('You are signed in on this device only.')
  }
  // The button is disabled while a step is busy, so a second press can't send the call again.
  return (
    <Row data-tour="acct-others">
      <MonitorSmartphone className="size-5 shrink-0 text-muted" aria-hidden="true" />
      <RowText title="Your other devices">If you lost one, or left it signed in.</RowText>
      <Button variant="outline" className="ml-auto shrink-0" disabled={Boolean(busy)} onClick={signOut}>
        Sign out others
      </Button>
    </Row>
  )
}

/**
 * Only leads to the page account.delete. Nothing is sent from here; the explanation and the typed
 * confirmation are over there.
 */
function DeleteArea() {
  const { go } = useApp()
  return (
    <section data-tour="acct-delete" className="mt-16 border-line border-t pt-8">
      <h2 className="mb-3 font-semibold text-base">Delete your account</h2>
      <div className="flex items-center gap-4 rounded-lg border border-bad/40 px-4 py-3 max-sm:flex-wrap">
        <p className="min-w-0 grow basis-60 text-sm">
          Closes your sign-in and erases your personal details. You'll see exactly what happens and confirm
          first.
        </p>
        <Button
          variant="outline"
          className="shrink-0 border-bad/40 text-bad"
          onClick={() => go('account.delete')}
        >
          <Trash2 />
          Delete my account
        </Button>
      </div>
    </section>
  )
}

/**
 * What a row that leads somewhere needs. It ends in a chevron, unlike the rows here that carry a
 * button of their own.
 */
interface LinkRowProps {
  icon: LucideIcon
  title: string
  /**
   * Name of the tour step that points at this row. Left out, as for the tabs row, React sets no
   * data-tour attribute.
   */
  tour?: string
  onClick(): void
  /**
   * Plain text only, shown as the second line; without it the row has just its title.
   */
  children?: string
}

/**
 * The whole row takes the click, so it holds no button inside. The icon prop is renamed to Icon
 * because JSX treats a lowercase tag as an HTML element.
 */
function LinkRow({ icon: Icon, title, tour, onClick, children }: LinkRowProps) {
  return (
    <Row data-tour={tour} onClick={onClick}>
      <Icon className="size-5 shrink-0 text-muted" aria-hidden="true" />
      <RowText title={title}>{children}</RowText>
      <ChevronRight className="ml-auto size-4 shrink-0 text-faint" aria-hidden="true" />
    </Row>
  )
}

/**
 * The min-w-0 lets the text shrink and wrap inside the flex row instead of pushing the icon or
 * button out.
 */
function RowText({ title, children }: { title: string; children?: string }) {
  return (
    <span className="min-w-0">
      <span className="block font-medium">{title}</span>
      {children && <span className="block text-compact text-muted">{children}</span>}
    </span>
  )
}
