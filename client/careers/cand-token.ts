import { deviceStorage } from '../core/device-storage'

const KEY = 'vkx.c'

/** Whoever applies is signed in with a token of their own, apart from the app's. */
export const candToken = {
  get: () => deviceStorage.get(KEY),
  set: (token: string) => deviceStorage.set(KEY, token),
}
