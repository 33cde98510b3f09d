/** How a connection to an ad platform stands. Tokens never leave the service. */
interface MetaConnection {
  connected: boolean
  lastError: string
}

export interface AdConnection extends MetaConnection {
  account: string
  /** the last signs of the token */
  tokenEnd: string
  lastSync: string
}

export interface FormConnection extends MetaConnection {
  /** of the page whose forms are read */
  page: string
  formIds: string
  /** its token doesn't end by itself */
  renews: boolean
  lastRun: string
  failingSince: string
  lastOk: string
  runs: LeadFormsRun[]
  lookbackHours: number
  sweepDays: number
}

export interface LeadFormsRun {
  at: string
  ok: boolean
  added: number
  merged: number
  late: number
  error?: string | undefined
  sweep?: true | undefined
}

export interface MetaAdsTest {
  name: string
  currency: string
  status: string
}

export interface ConnectorSyncAnswer<Status> {
  status: Status
  message: string
}
