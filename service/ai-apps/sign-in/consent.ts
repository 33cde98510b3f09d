import type { AiAccess, AiConsentRequest } from '../../../model/ai-apps/methods'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { makePrivateKey } from '../../kernel/private-keys'
import { refuse } from '../../kernel/refusal'
import { connectObstacle } from '../limits'
import { aiLimits, type Connection } from '../records'
import { backTo, readRequest, type SignInRequest } from './request'

/** What the keys are for that an app changes into those of a connection. */
export const CODE = 'ai-app-code'
const CODE_HOURS = 5 / 60

/** What the person allowed, for as long as the app takes to fetch it. */
export type Allowed = Pick<SignInRequest, 'redirect' | 'challenge'> &
  Pick<Connection, 'personId' | 'app' | 'under' | 'client' | 'access'>

export function showRequest(call: ReadCall, params: Record<string, string>): AiConsentRequest {
  const request = readRequest(call, params)
  if ('error' in request || 'back' in request) return request
  const { app, clientName, loopback, host, asked } = request
  return {
    ...{ app, clientName: clientName || 'An app', loopback, host, asked },
    writes: aiLimits.get(call).writes,
    me: { name: call.me.name, role: call.me.role },
    company: companyDetails(call).name,
    blocked: connectObstacle(call),
  }
}

/** The person's answer, as the app gets it; never more than it asked for or the company allows. */
export function answerRequest(
  call: ChangeCall,
  params: Record<string, string>,
  answer: AiAccess | 'deny',
): { redirect: string } {
  const request = readRequest(call, params)
  if ('error' in request) return refuse(request.error)
  if ('back' in request) return { redirect: request.back }
  if (answer === 'deny') return { redirect: backTo(call, request, { error: 'access_denied' }) }
  const obstacle = connectObstacle(call)
  if (obstacle) refuse(obstacle, 'forbidden')

  const { app, under, client, redirect, challenge, asked } = request
  const access = answer === 'write' && asked === 'write' && aiLimits.get(call).writes ? 'write' : 'read'
  const data: Allowed = { personId: call.me.id, app, under, client, access, redirect, challenge }
  const code = makePrivateKey(call, CODE, call.me.id, { data, hours: CODE_HOURS })
  return { redirect: backTo(call, request, { code }) }
}
