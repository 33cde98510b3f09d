import { request } from 'node:https'
import { isIP } from 'node:net'
import { Declined } from './ask-service'
import { InsideAddress, isPublicAddress, lookUpPublic } from './public-address'

const PATIENCE = 10_000
/** Enough to tell what is wrong. */
const LONGEST_ANSWER = 4_000
/** How it reads when nothing was sent. */
const NEVER_LEFT = ['ECONNREFUSED', 'ENOTFOUND', 'EAI_AGAIN', 'EHOSTUNREACH', 'ENETUNREACH']

/** Why nothing can be sent to an address that somebody typed; empty where it can. */
export function addressFault(typed: string) {
  const url = URL.canParse(typed) ? new URL(typed) : undefined
  if (url?.protocol !== 'https:') return 'The address must start with https://.'
  if (url.username || url.password) return 'The address can’t hold a name or password.'
  const host = url.hostname.replace(/^\[|\]$|\.+$/g, '')
  const isInside = isIP(host) ? !isPublicAddress(host) : !host.includes('.') || host.endsWith('.localhost')
  return isInside ? 'The address points inside a private network.' : ''
}

/**
 * Posts to an address that came from outside. It goes where its name leads at that moment and nowhere else: what was
 * looked up is what is connected to, and an answer sends it no further.
 */
export function postOut(
  url: string,
  { body, headers = {}, patience = PATIENCE }: Posted,
): Promise<{ status: number; text: string; headers: Record<string, string | string[] | undefined> }> {
  const fault = addressFault(url)
  if (fault) return Promise.reject(new Declined(fault))
  return new Promise((resolve, reject) => {
    const signal = AbortSignal.timeout(patience)
    const sent = request(
      url,
      {
        method: 'POST',
        headers: { ...headers, 'content-length': Buffer.byteLength(body) },
        lookup: lookUpPublic,
        signal,
      },
      answer => {
        let text = ''
        const end = () => resolve({ status: answer.statusCode ?? 0, text, headers: answer.headers })
        answer.setEncoding('utf8').on('data', part => {
          text = (text + part).slice(0, LONGEST_ANSWER)
          if (text.length < LONGEST_ANSWER) return
          end()
          answer.destroy()
        })
        answer.on('end', end).on('error', reject)
      },
    )
    sent.on('error', error => reject(asDeclined(error, signal)))
    sent.end(body)
  })
}

interface Posted {
  body: string | Uint8Array
  headers?: Record<string, string>
  /** milliseconds until it is given up */
  patience?: number
}

function asDeclined(error: NodeJS.ErrnoException, { aborted }: AbortSignal) {
  if (error instanceof InsideAddress) return new Declined('The address points inside a private network.')
  if (NEVER_LEFT.includes(error.code ?? '')) return new Declined('Nobody answers at the address.')
  return aborted ? new Error('It took too long to answer.') : error
}
