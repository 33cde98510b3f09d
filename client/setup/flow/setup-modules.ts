/*
 * Holds the words, icon and page id of each module for the setup screens, looked up by
 * SetupModule. The Record type makes a module without an entry a compile error, so readers such as
 * useSetupFlow can index it without a check.
 */
import { Files, type LucideIcon, ShieldCheck, Wallet } from 'lucide-react'
import type { SetupModule } from '../../../model/setup/setup'

interface ModuleWords {
  label: string
  promise: string
  icon: LucideIcon
  /** where people go on once it's open */
  page: string
}

export const SETUP_MODULES: Record<SetupModule, ModuleWords> = {
  money: {
    label: 'Money',
    promise: 'Your books, set up the way your company actually works.',
    icon: Wallet,
    page: 'money.home',
  },
  compliance: {
    label: 'Compliance',
    promise: "Every filing and deadline that applies to you, and nothing that doesn't.",
    icon: ShieldCheck,
    page: 'compliance.overview',
  },
  documents: {
    label: 'Documents',
    promise: 'Your company file in one place, sorted and complete.',
    icon: Files,
    page: 'documents.hub',
  },
}
