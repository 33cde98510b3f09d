import type { ServiceAnswer } from '../../../model/kernel/service-message'
import type { Office } from '../../kernel/office'

/** Where apps ask, by what they ask for. */
export const ADDRESSES = {
  tools: '/mcp',
  consent: '/connect',
  register: '/ai/register',
  token: '/ai/token',
  revoke: '/ai/revoke',
}

export const SCOPES = ['read', 'write']

type At = { office: Pick<Office, 'settings'> }

export const originOf = ({ office }: At) => office.settings.origin

/** The address that people give their app; keys are good for this alone. */
export const toolsAddress = (at: At) => originOf(at) + ADDRESSES.tools

export const isOurs = (at: At, resource: string) =>
  [toolsAddress(at), originOf(at)].includes(resource.replace(/\/$/, ''))

/** What is asked for access, and who gives it. */
export const describeResource = (at: At) =>
  answer(200, {
    resource: toolsAddress(at),
    authorization_servers: [originOf(at)],
    scopes_supported: SCOPES,
    bearer_methods_supported: ['header'],
    resource_name: 'VexoKX',
  })

/** How apps get that access. */
export const describeIssuer = (at: At) =>
  answer(200, {
    issuer: originOf(at),
    authorization_endpoint: originOf(at) + ADDRESSES.consent,
    token_endpoint: originOf(at) + ADDRESSES.token,
    registration_endpoint: originOf(at) + ADDRESSES.register,
    revocation_endpoint: originOf(at) + ADDRESSES.revoke,
    response_types_supported: ['code'],
    grant_types_supported: ['authorization_code', 'refresh_token'],
    code_challenge_methods_supported: ['S256'],
    token_endpoint_auth_methods_supported: ['none', 'client_secret_post', 'client_secret_basic'],
    scopes_supported: SCOPES,
    authorization_response_iss_parameter_supported: true,
  })

/** Pages of other origins may read it: some apps run in a browser, and none of it is secret to whoever asks. */
export const answer = (status: number, body: object): ServiceAnswer => ({
  status,
  headers: { 'content-type': 'application/json', 'access-control-allow-origin': '*' },
  body: JSON.stringify(body),
})

/** A refusal in the words of the standard, with ours for people. */
export const fault = (status: number, error: string, description: string) =>
  answer(status, { error, error_description: description })
