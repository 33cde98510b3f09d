import { generateVAPIDKeys } from 'web-push'
import { sealWithMaster, unsealWithMaster } from '../../kernel/company-key'
import type { Office } from '../../kernel/office'

const NAME = 'push keys'

/** Browsers take messages only from whom they signed up with: the pair is made once, and each copy of the data holds it. */
export function pushKeys({ settings, accounts }: Pick<Office, 'settings' | 'accounts'>) {
  if (settings.pushKeys) return settings.pushKeys
  const kept = accounts.keep(NAME, () =>
    sealWithMaster(JSON.stringify(generateVAPIDKeys()), settings.masterKey),
  )
  return JSON.parse(unsealWithMaster(kept, settings.masterKey)) as PushKeys
}

interface PushKeys {
  publicKey: string
  privateKey: string
}
