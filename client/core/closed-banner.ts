import { normText } from '../../model/words'
import { deviceStorage } from './device-storage'

/** The announcement a person closed, by its id or its text; another one shows again. */
export const readBannerClosed = (email?: string) => deviceStorage.get(keyOf(email))
export const keepBannerClosed = (email: string | undefined, announcement: string) =>
  deviceStorage.set(keyOf(email), announcement)

const keyOf = (email = '') => `vkx-banner-closed:${normText(email) || 'anyone'}`
