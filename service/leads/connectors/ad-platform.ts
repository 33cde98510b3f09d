import { addDays } from '../../../model/dates'
import { OutsideFault } from '../../kernel/outside/ask-service'
import { numberAt } from '../../kernel/outside/loose'
import { askMeta, listOfMeta, metaFaultIn } from '../../kernel/outside/meta'

export interface SpendOfDay {
  day: string
  campaign: string
  platform: string
  /** in the money of the account */
  spend: number
}

export interface LeadForm {
  id: string
  name: string
  /** with which its leads are read */
  token: string
  page: string
  /** what its questions ask, by their keys */
  labels: Record<string, string>
}

export interface FormLead {
  id: string
  created_time: string
  platform?: string
  field_data: { name: string; values: string[] }[]
}

interface Page {
  id: string
  name: string
  access_token?: string
}

/** What Leads asks the ad platform. Its address is a setting: tests and trials answer from a stand-in. */
export function adPlatform(address: string, token: string) {
  const read = (path: string, fields: Record<string, string>, bearer = token) =>
    askMeta('Meta', `${address}/${path}?${new URLSearchParams(fields)}`, {
      headers: { authorization: `Bearer ${bearer}` },
    })
  const ask = async <Answer>(...asked: Parameters<typeof read>) =>
    (await read(...asked).catch(saySo)) as Answer
  const list = async <Item>(path: string, fields: Record<string, string>, bearer = token) =>
    (await listOfMeta(after => read(path, { ...fields, ...after }, bearer)).catch(saySo)) as Item[]

  return {
    account: (id: string) =>
      ask<{ name: string; currency: string; account_status: number }>(`act_${id}`, {
        fields: 'name,currency,account_status',
      }),

    async spend(id: string, from: string, to: string): Promise<SpendOfDay[]> {
      const rows = await list<Record<string, string>>(`act_${id}/insights`, {
        ...{ level: 'campaign', time_increment: '1', limit: '500', breakdowns: 'publisher_platform' },
        ...{ time_range: JSON.stringify({ since: from, until: to }), fields: 'campaign_name,spend' },
      })
      return rows.map(({ date_start = '', campaign_name = '', publisher_platform = '', spend }) => ({
        ...{ day: date_start, campaign: campaign_name, platform: publisher_platform, spend: Number(spend) },
      }))
    },

    /** The forms of all pages that the token opens; a token of one page opens that page alone. */
    async forms(): Promise<{ forms: LeadForm[]; renews: boolean }> {
      const fields = 'id,name,access_token'
      const pages = await list<Page>('me/accounts', { fields }).catch(unless(NOT_OF_PAGES))
      const own = pages.length ? pages : [await ask<Page>('me', { fields: 'id,name' })]
      const forms = await Promise.all(
        own.map(async page => {
          const bearer = page.access_token || token
          const found = await list<
            Pick<LeadForm, 'id' | 'name'> & { questions?: { key: string; label: string }[] }
          >(`${page.id}/leadgen_forms`, { fields: 'id,name,questions', limit: '100' }, bearer).catch(
            // the forms that are asked for may be on another page
            unless(lacksPermission),
          )
          return found.map(({ id, name, questions = [] }) => ({
            ...{ id, name, token: bearer, page: page.name },
            labels: Object.fromEntries(questions.map(({ key, label }) => [key, label])),
          }))
        }),
      )
      return { forms: forms.flat(), renews: pages.length > 0 }
    },

    leadsOf: (form: LeadForm, since: Date) =>
      list<FormLead>(
        `${form.id}/leads`,
        {
          ...{ fields: 'id,created_time,platform,field_data', limit: '100' },
          filtering: JSON.stringify([
            { field: 'time_created', operator: 'GREATER_THAN', value: Math.floor(since.getTime() / 1000) },
          ]),
        },
        form.token,
      ),
  }
}

/** In words for whoever connected it; tokens and addresses are never among them. */
export class PlatformFault extends Error {
  constructor(
    message: string,
    readonly code = 0,
  ) {
    super(message)
  }
}

/** An empty list for a fault that only says so; any other one stands. */
const unless = (isNone: (code: number) => boolean) => (fault: unknown) => {
  if (fault instanceof PlatformFault && isNone(fault.code)) return []
  throw fault
}
/** The token is one of a page, which has no pages itself. */
const NOT_OF_PAGES = (code: number) => code === 100
const lacksPermission = (code: number) => code === 3 || code === 10 || (code >= 200 && code < 300)

function saySo(fault: unknown): never {
  if (!(fault instanceof OutsideFault && fault.status))
    throw new PlatformFault('Meta didn’t answer. Try again in a while.')
  const { answer } = fault
  const code = numberAt(answer, 'error.code')
  const said = `Meta said: ${metaFaultIn(answer) || 'it can’t answer now'}`.slice(0, 300)
  throw new PlatformFault(wordsFor(code) ?? said, code)
}

function wordsFor(code: number) {
  if (code === 190) return 'Meta no longer accepts this token. Paste a new one.'
  if (lacksPermission(code))
    return 'This token may not read that. Check its permissions in Meta Business settings.'
  if ([4, 17, 32, 341, 613].includes(code) || (code >= 80_000 && code <= 80_014))
    return 'Meta wants fewer questions for a while. The next try comes on its own.'
  return undefined
}

/** Figures of the last four weeks still move. */
export const spendSince = (today: string) => addDays(today, -28)
