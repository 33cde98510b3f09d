import type { AiProvider, VexoConsent } from '../../../model/assistant/consent'
import { joinNames } from '../../../model/names'
import { deviceKind } from '../../core/device'
import { rpc } from '../../core/rpc'
import { PRIVACY_URL } from '../../core/sign-in-form'

const USUAL: AiProvider[] = [{ id: 'google', name: 'Google', what: 'Gemini on Vertex AI' }]

/** The providers a person is asked about: their yes holds for these and no others. */
export const shownProviders = (consent?: VexoConsent) =>
  consent?.providers.length ? consent.providers : USUAL

/** "Google, DeepInfra and Anthropic" */
export const providerNames = (providers: AiProvider[]) =>
  joinNames(providers.map(({ name }) => name)) || 'Google'

export const privacyUrl = (consent?: VexoConsent) => consent?.url || PRIVACY_URL

export const allowProviders = (ids: string[]) => rpc('vexo.consent.allow', ids, devicePlatform())

/** Everything that isn't Android counts as "ios", computers as well. */
const devicePlatform = () => (deviceKind() === 'android' ? 'android' : 'ios')
