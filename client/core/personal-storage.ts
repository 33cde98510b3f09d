import { deviceStorage, type GuardedStorage, tabStorage } from './device-storage'
import { getToken, getViewAs, onIdentityChange } from './identity'

/**
 * The one home for what belongs to one person in one company: caches, recent searches, drafts, unsent
 * messages. Nobody else finds it under their own name. It's gone once they sign out or change company; what was
 * kept under view-as goes when that ends, and an owner's own drafts wait for them meanwhile.
 */
export const personalStorage = personal(deviceStorage)
/** The same, for as long as the tab is open. */
export const personalTabStorage = personal(tabStorage)

const PREFIX = 'vkx.c.'

/** Where an entry of the person signed in is kept; stores in memory use it to tell people apart as well. */
export const personalKey = (key: string) => `${prefixOf(getViewAs())}${key}`

function personal(storage: GuardedStorage) {
  onIdentityChange(signedOut => {
    const own = prefixOf('')
    for (const key of storage.keys())
      if (key.startsWith(PREFIX) && (signedOut || !key.startsWith(own))) storage.set(key, '')
  })
  return {
    /** The entries whose keys begin so. */
    keys: (begin: string) =>
      storage
        .keys()
        .filter(key => key.startsWith(personalKey(begin)))
        .map(key => key.slice(personalKey('').length)),
    get<T>(key: string): T | undefined {
      try {
        return JSON.parse(storage.get(personalKey(key)))
      } catch {
        return undefined
      }
    },
    /** Without a value, or with one longer than `longest` as JSON, the entry is removed. */
    set(key: string, value: unknown, longest = Number.POSITIVE_INFINITY) {
      const text = JSON.stringify(value) ?? ''
      storage.set(personalKey(key), text.length <= longest ? text : '')
    },
  }
}

const prefixOf = (viewed: string) => `${PREFIX}${hashOf(`${getToken()}|${viewed}`)}.`

function hashOf(text: string) {
  let hash = 5381
  for (let index = 0; index < text.length; index++)
    hash = (Math.imul(hash, 33) ^ text.charCodeAt(index)) >>> 0
  return hash.toString(36)
}
