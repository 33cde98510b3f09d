/*
 * Gathers the voice services in one list, from which one is found by id or all are described
 * without their methods.
 */
import type { VoiceAgentProvider } from '../../../../model/outreach/channel'
import { bland } from './bland'
import { cartesia } from './cartesia'
import { elevenLabs } from './elevenlabs'
import { retell } from './retell'
import { vapi } from './vapi'
import type { VoiceAgent } from './voice-agent'

const VOICE_AGENTS: VoiceAgent[] = [elevenLabs, cartesia, vapi, retell, bland]

/**
 * Gives undefined for an id that no service has, so callers must check.
 */
export const voiceAgent = (provider: string) => VOICE_AGENTS.find(({ id }) => id === provider)

/** As people choose among them. */
export const providers = (): VoiceAgentProvider[] =>
  VOICE_AGENTS.map(({ id, label, site, setup, keyLabel, lists, fields }) => ({
    ...{ id, label, site, setup, lists, fields },
    ...(keyLabel && { keyLabel }),
  }))
