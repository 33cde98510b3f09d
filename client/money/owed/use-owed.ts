/*
 * Gives the summary and the lists the same balances.
 */
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

export const useOwed = () => useLoaded(() => rpc('acc.owed.get'), [], { seenAs: 'money:owed' })
