import { deviceStorage } from '../core/device-storage'

const KEY = 'vkx.c'

/** Where the browser keeps nothing, they stay signed in until they leave the page. */
let unkept = ''

/** Whoever applies is signed in with a token of their own, apart from the app's. */
export const candToken = {
  get: () => unkept || deviceStorage.get(KEY),
  set(token: string) {
    deviceStorage.set(KEY, token)
    unkept = deviceStorage.get(KEY) === token ? '' : token
  },
}
