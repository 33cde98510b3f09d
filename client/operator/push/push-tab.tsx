import { useDeferredValue, useState } from 'react'
import type { PushCompany, PushCompanyReach, PushStatus } from '../../../model/operator/methods'
import { errorString } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Card, Row, Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { mergeClasses } from '../../ui/merge-classes'
import { SearchField } from '../../ui/search-field'
import { useGrowingList } from '../../ui/use-growing-list'
import { opsLastTime } from '../formats'
import { PushCompanyDetail } from './push-company-detail'

export function PushTab() {
  const { data: status, error } = useLoaded(() => rpc('ops.push') as Promise<PushStatus>, [], { live: false })
  const [search, setSearch] = useState('')
  const [reach, setReach] = useState<PushCompanyReach>()
  const [failure, setFailure] = useState('')
  if (error || failure)
    return (
      <p role="alert" className="text-bad text-sm">
        {error ?? failure}
      </p>
    )
  if (!status) return <Loading />
  if (reach) return <PushCompanyDetail reach={reach} onBack={() => setReach(undefined)} />
  const open = (id: string) =>
    rpc('ops.push', id).then(
      found => setReach(found as PushCompanyReach),
      error => setFailure(errorString(error)),
    )
  return (
    <>
      <ServerLine {...status} />
      {status.failing.length > 0 && <Failing failing={status.failing} />}
      <Companies companies={status.companies} search={search} onSearch={setSearch} onOpen={open} />
    </>
  )
}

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

const OnOff = ({ isOn, missing }: { isOn: boolean; missing: string }) => (
  <Badge tone={isOn ? 'good' : 'bad'}>{isOn ? 'On' : `Off: ${missing}`}</Badge>
)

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

interface CompaniesProps {
  companies: PushCompany[]
  search: string
  onSearch(search: string): void
  onOpen(id: string): void
}

function Companies({ companies, search, onSearch, onOpen }: CompaniesProps) {
  const wanted = useDeferredValue(search).toLowerCase()
  const found = companies.filter(({ name }) => name.toLowerCase().includes(wanted))
  const { shown, end } = useGrowingList(found)
  return (
    <Section
      title="Companies"
      aside={String(companies.length)}
      info="Reached: active people with at least one phone or browser registered. Open a company to see each person."
    >
      <SearchField label="Find a company" className="mb-3" value={search} onChange={onSearch} />
      <Card>
        {shown.map(({ id, name, people, reached, android, ios, web, failing, lastOk }) => (
          <Row key={id} className="flex-wrap text-sm" onClick={() => onOpen(id)}>
            <span className="min-w-40 grow font-medium">{name}</span>
            <span className={mergeClasses('text-muted', reached < people && 'text-warn')}>
              {`${reached} of ${people} reached`}
            </span>
            <span className="text-compact text-muted">{`${android} Android · ${ios} iPhone · ${web} browser`}</span>
            {failing > 0 && <Badge tone="bad">{failing} failing</Badge>}
            <span className="text-compact text-faint">last delivered {opsLastTime(lastOk)}</span>
          </Row>
        ))}
      </Card>
      {end}
    </Section>
  )
}
