import { hkdfSync, randomBytes } from 'node:crypto'
import { z } from 'zod'
import type { AiClient, AiClientCredentials } from '../../../model/ai-apps/methods'
import type { ServiceMessage } from '../../../model/kernel/service-message'
import { withoutUnseen } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { sealWithMaster, unsealWithMaster } from '../../kernel/company-key'
import { companyToken, hashOf } from '../../kernel/ids'
import { jsonIn } from '../../kernel/json-in'
import type { Office } from '../../kernel/office'
import { seal, unseal } from '../../kernel/store/seal'
import { endConnection } from '../connections'
import { Clients, Connections } from '../records'
import { placeAt } from './places'
import { ADDRESSES, answer, fault, originOf, SCOPES } from './standard'

/** An app as it registered: what it calls itself, and where it wants people back. */
interface Client {
  name: string
  redirects: string[]
}

const CLIENT = z.object({
  client_name: z
    .string()
    .catch('')
    .transform(name => withoutUnseen(name).replaceAll(/\s+/g, ' ').trim().slice(0, 60)),
  redirect_uris: z.array(z.string().max(300)).min(1).max(5),
})

/** Nothing is kept of whoever registers: all we need to know of them lies sealed in the id that they bring back. */
export function register(office: Office, now: Date, { body }: ServiceMessage) {
  const { data } = CLIENT.safeParse(jsonIn(body))
  if (!data) return fault(400, 'invalid_client_metadata', 'Name one to five `redirect_uris`.')
  const { client_name: name, redirect_uris: redirects } = data
  if (!redirects.every(redirect => placeAt(redirect, office.settings.aiApps)))
    return fault(400, 'invalid_redirect_uri', 'VexoKX doesn’t know the app at this address.')
  const { sealed } = seal(sealingKey(office), JSON.stringify({ name, redirects } satisfies Client))
  return answer(201, {
    client_id: Buffer.from(sealed, 'base64').toString('base64url'),
    client_id_issued_at: Math.floor(now.getTime() / 1000),
    client_name: name,
    redirect_uris: redirects,
    grant_types: ['authorization_code', 'refresh_token'],
    response_types: ['code'],
    token_endpoint_auth_method: 'none',
    scope: SCOPES.join(' '),
  })
}

/** The app that an id is for, whether it registered by itself or an owner made credentials for it. */
export function clientOf(call: ReadCall, id: string): Client | undefined {
  if (call.records(Clients).get(hashOf(id))) return { name: '', redirects: geminiPlaces(call.office) }
  for (const key of [sealingKey(call.office), ownKey(call.office)])
    try {
      return JSON.parse(unseal(key, { sealed: id }))
    } catch {}
  return undefined
}

const geminiPlaces = ({ settings }: Office) =>
  settings.aiApps.flatMap(([app, place]) => (app === 'gemini' ? `https://${place}` : []))

/** An app registers once, in whichever cell it comes to, and connects people of all. */
const sealingKey = (office: Office) => {
  const { cellKey } = office.settings
  return cellKey ? Buffer.from(hkdfSync('sha256', cellKey, '', 'ids of ai apps', 32)) : ownKey(office)
}

/** Made once, and with each copy of the data: what registered before a restart is still known after it. */
function ownKey({ accounts, settings: { masterKey } }: Office) {
  const make = () => sealWithMaster(randomBytes(32).toString('base64'), masterKey)
  return Buffer.from(unsealWithMaster(accounts.keep('key of ai apps', make), masterKey), 'base64')
}

/** Makes credentials that an owner types into the app; the secret stands nowhere else. */
export function createClient(call: ChangeCall): AiClientCredentials {
  const [clientId, clientSecret] = [companyToken(call.company.number, 16), companyToken(call.company.number)]
  const created = call.now.toISOString()
  call.records(Clients).add({ id: hashOf(clientId), shown: clientId, secret: hashOf(clientSecret), created })
  return {
    clientId,
    clientSecret,
    authorizationUrl: originOf(call) + ADDRESSES.consent,
    tokenUrl: originOf(call) + ADDRESSES.token,
    scopes: SCOPES.join(' '),
  }
}

export const listClients = (call: ReadCall): AiClient[] =>
  call
    .seen(Clients)
    .find({}, { by: 'created', down: true })
    .map(({ id, shown, created }) => ({
      id: shown,
      created,
      inUse: call.records(Connections).count({ client: id }) > 0,
    }))

export function removeClient(call: ChangeCall, shown: string) {
  const { id } = call.records(Clients).need(hashOf(shown))
  for (const connection of call.records(Connections).find({ client: id })) endConnection(call, connection.id)
  call.records(Clients).remove(id)
}
