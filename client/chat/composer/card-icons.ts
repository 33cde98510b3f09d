import { FileText, SquareCheck, UserRound } from 'lucide-react'

/** By the kind of record that was shared. */
export const CARD_ICONS = { issue: SquareCheck, document: FileText, person: UserRound }
