import type { PostedNetwork } from '../../../model/social/networks'
import { Declined } from '../../kernel/outside/ask-service'
import { numberAt } from '../../kernel/outside/loose'
import type { Opened } from '../../kernel/outside/tokens'

/** A network's app, as the operator registered it there. */
export interface AppKeys {
  id: string
  secret: string
}

/** One place to post. */
export interface Place {
  network: PostedNetwork
  /** as the network calls it */
  remote: string
  name: string
  kind: 'page' | 'board' | 'profile'
  handle: string
  picture: string
  /** where it has one of its own */
  token?: string
}

export interface ReadyPicture {
  bytes: Uint8Array<ArrayBuffer>
  mime: string
  alt: string
  /** for networks that fetch it themselves: open to everybody who has it, for a day */
  url: string
}

export interface ReadyPost {
  text: string
  title: string
  link: string
  pictures: ReadyPicture[]
}

/** A network, asked as it publishes that it wants to be. */
export interface NetworkService {
  /** what connecting it takes, in a line */
  needs: string
  /** where people sign in */
  signInAt(asked: { keys: AppKeys; back: string; state: string; challenge: string }): string
  open(keys: AppKeys, signedIn: { code: string; back: string; verifier: string }): Promise<Opened>
  /** without it, people sign in again */
  renew?(keys: AppKeys, refresh: string): Promise<Opened>
  /** ends what one token opens; some networks can only end all that whoever signed in allowed, also for other companies */
  withdraw?(keys: AppKeys, token: string): Promise<unknown>
  places(token: string): Promise<{ name: string; places: Place[] }>
  /** answers how the network calls it, and where it stands */
  post(place: Place, token: string, post: ReadyPost): Promise<{ ref: string; url: string }>
  remove?(place: Place, token: string, ref: string): Promise<void>
}

export const TOO_MANY = 429

/** The sign-in opens the account no more: its time is over, or somebody took it back at the network. */
export const isSignedOut = (fault: unknown) =>
  fault instanceof Declined &&
  (fault.status === 401 || numberAt(fault.answer, 'error.code') === META_SIGNED_OUT)
const META_SIGNED_OUT = 190

export const bearer = (token: string) => ({ authorization: `Bearer ${token}` })

export const basic = ({ id, secret }: AppKeys) => ({
  authorization: `Basic ${Buffer.from(`${id}:${secret}`).toString('base64')}`,
})
