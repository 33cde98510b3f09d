/*
 * Shows how push messages fare: the server's channels and queue, the failures grouped by cause,
 * and how many people each company reaches. PushTab loads the status once for all three parts and
 * keeps the search and the length of the list. Which company is open belongs to the parent: a
 * press on a row calls onOpen with it, PushCompanyDetail then takes the place of the list, and
 * onOpen without a company brings the list back.
 */
import { useDeferredValue, useEffect, useState } from 'react'
import type { PushCompany, PushStatus } from '../../../model/operator/methods'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useBackLayer } from '../../ui/back-layer'
import { Badge } from '../../ui/badge'
import { focusByKey } from '../../ui/focus-restore'
import { Card, Row, Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { mergeClasses } from '../../ui/merge-classes'
import { SearchField } from '../../ui/search-field'
import { useGrowingList } from '../../ui/use-growing-list'
import { opsLastTime } from '../formats'
import { PushCompanyDetail } from './push-company-detail'

interface PushTabProps {
  /** the company whose people stand in place of the list */
  opened: PushCompany | undefined
  /**
   * Without a company it closes the open one.
   */
  onOpen(company?: PushCompany): void
}

export function PushTab({ opened, onOpen }: PushTabProps) {
  const { data: status, error } = useLoaded(() => rpc('ops.push') as Promise<PushStatus>, [], { live: false })
  const [search, setSearch] = useState('')
  // Typing stays quick in a long list, as the filter may lag behind the field. Both sides are in
  // lower case, so "karim" finds "Karim Textiles", and an empty search matches every name.
  const wanted = useDeferredValue(search).toLowerCase()
  // Empty until the status is there, so that the hooks below can run before the early returns.
  const companies = status?.companies ?? []
  // here, so that as many are drawn again after one of them was open
  const list = useGrowingList(companies.filter(({ name }) => name.toLowerCase().includes(wanted)))
  const close = () => onOpen(undefined)
  // Has to stay above the returns, like the other hooks. It is active only while a company is
  // open.
  useBackLayer(Boolean(opened), close)
  // The work is in the cleanup: it runs once the company is closed, with the id it had, when the
  // list is drawn again. The focus then goes to the row whose data-focus is that id. Without it,
  // the focus would be lost with the removed back button.
  useEffect(() => (opened ? () => focusByKey(opened.id) : undefined), [opened])
  // Comes before the other cases, so an error stands in place of the list and of an open company
  // alike.
  if (error)
    return (
      <p role="alert" className="text-bad text-sm">
        {error}
      </p>
    )
  if (!status) return <Loading />
  if (opened) return <PushCompanyDetail company={opened} onBack={close} />
  return (
    <>
      <ServerLine {...status} />
      {status.failing.length > 0 && <Failing failing={status.failing} />}
      <Companies {...list} total={companies.length} {...{ search, onOpen }} onSearch={setSearch} />
    </>
  )
}

/**
 * Retries and the oldest message are named only if there are any: an idle queue reads just "Queue:
 * 0 waiting".
 */
const ServerLine = ({ server, outbox }: Pick<PushStatus, 'server' | 'outbox'>) => (
  <Section
    title="Server"
    info="Phones go through Firebase Cloud Messaging (it carries Apple's push for iPhones too). Browsers and the iPhone Home Screen app go through Web Push with the server's VAPID keys."
  >
    <Card className="flex flex-wrap items-center gap-x-5 gap-y-2 p-4 text-sm">
      <span>
        Phones (FCM) <OnOff isOn={server.phones} missing="FCM_SERVICE_ACCOUNT_B64 missing" />
      </span>
      <span>
        Browsers (Web Push) <OnOff isOn={server.browsers} missing="VAPID keys missing" />
      </span>
      <span className="text-muted">
        Queue: {outbox.waiting} waiting
        {outbox.retrying > 0 && `, ${outbox.retrying} being retried`}
        {outbox.oldest && `, oldest ${opsLastTime(outbox.oldest)}`}
      </span>
    </Card>
  </Section>
)

/**
 * The missing setting is named only in the off state.
 */
const OnOff = ({ isOn, missing }: { isOn: boolean; missing: string }) => (
  <Badge tone={isOn ? 'good' : 'bad'}>{isOn ? 'On' : `Off: ${missing}`}</Badge>
)

/**
 * The heading adds up devices, not causes: two causes with 2 and 3 devices make "5 devices".
 * PushTab leaves the whole section out when nothing fails.
 */
const Failing = ({ failing }: Pick<PushStatus, 'failing'>) => (
  <Section title="Failing right now" aside={`${failing.reduce((sum, { n }) => sum + n, 0)} devices`}>
    <Card>
      {failing.map(({ code, n, why, fix, operator }) => (
        <Row key={code} className="items-start text-sm">
          <strong className="tabular-nums">{n}</strong>
          <div className="min-w-0">
            <p>
              {why} {operator && <Badge tone="warn">Our side</Badge>}
            </p>
            <p className="text-compact text-muted">{fix}</p>
          </div>
        </Row>
      ))}
    </Card>
  </Section>
)

/**
 * The drawn part of the list and its end element come from the hook in PushTab, which stays
 * mounted while this list is away.
 */
interface CompaniesProps extends ReturnType<typeof useGrowingList<PushCompany>> {
  /**
   * Counted before the search, so the heading still says 3 when a search leaves one row.
   */
  total: number
  search: string
  onSearch(search: string): void
  onOpen(company: PushCompany): void
}

function Companies({ shown, end, total, search, onSearch, onOpen }: CompaniesProps) {
  return (
    <Section
      title="Companies"
      aside={String(total)}
      info="Reached: active people with at least one phone or browser registered. Open a company to see each person."
    >
      <SearchField label="Find a company" className="mb-3" value={search} onChange={onSearch} />
      <Card>
        {shown.map(company => (
          <Row
            key={company.id}
            data-focus={company.id}
            className="flex-wrap text-sm"
            onClick={() => onOpen(company)}
          >
            <CompanyReach company={company} />
          </Row>
        ))}
      </Card>
      {end}
    </Section>
  )
}

function CompanyReach({ company }: { company: PushCompany }) {
  // The warning colour needs fewer reached than there are: 1 of 3 gets it, 3 of 3 doesn't, and
  // neither does 0 of 0.
  const { name, people, reached, android, ios, web, failing, lastOk } = company
  return (
    <>
      <span className="min-w-40 grow font-medium">{name}</span>
      <span className={mergeClasses('text-muted', reached < people && 'text-warn')}>
        {`${reached} of ${people} reached`}
      </span>
      <span className="text-compact text-muted">{`${android} Android · ${ios} iPhone · ${web} browser`}</span>
      {failing > 0 && <Badge tone="bad">{failing} failing</Badge>}
      <span className="text-compact text-faint">last delivered {opsLastTime(lastOk)}</span>
    </>
  )
}
