import type { Announcement, SignupMode, SignupRules } from '../../model/operator/methods'
import type { VexoPlatform } from '../../model/operator/vexo'
import type { Office } from './office'

/** What those who run VexoKX set while it runs; until they do, the settings that it started with decide. */
interface OperatorSettings {
  signUp?: SignupRules & { mode: SignupMode }
  mail?: { limit: number; pauseAt: number }
  /** a new text has a new id, so that whoever closed the old one sees it */
  announcement?: Announcement & { id: string }
  vexo?: Omit<VexoPlatform, 'prices'>
}

const NAME = 'operator settings'

export const operatorSettings = ({ accounts }: Pick<Office, 'accounts'>): OperatorSettings =>
  JSON.parse(accounts.kept(NAME) ?? '{}')

export function saveOperatorSettings(office: Pick<Office, 'accounts'>, changes: Partial<OperatorSettings>) {
  office.accounts.db.transaction(() =>
    office.accounts.replaceKept(NAME, JSON.stringify({ ...operatorSettings(office), ...changes })),
  )
}
