import { useEffect, useSyncExternalStore } from 'react'
import type { ListedFields } from '../../model/fields/custom-field'
import { onIdentityChange } from '../core/identity'
import { listeners } from '../core/listeners'
import { rpc } from '../core/rpc'

const FRESH_FOR = 60_000
const NOTHING: ListedFields = { defs: [], values: {} }

let listed = NOTHING
let readAt = 0
let reading: Promise<ListedFields> | undefined
const changes = listeners()

/** The fields that lead lists show under each lead, read once for all lists. */
export function useListedLeadFields() {
  useEffect(() => {
    if (Date.now() - readAt > FRESH_FOR) void read()
  }, [])
  return useSyncExternalStore(changes.add, () => listed)
}

/** A lead's value changed here: lists show it at once. */
export function reloadListedLeadFields() {
  readAt = 0
  void read()
}

async function read() {
  if (reading) return
  const own = rpc('fields.listed', 'lead').catch(() => NOTHING)
  reading = own
  const answer = await own
  // somebody else is here now
  if (reading !== own) return
  reading = undefined
  readAt = Date.now()
  show(answer)
}

function show(next: ListedFields) {
  listed = next
  changes.tell()
}

onIdentityChange(() => {
  reading = undefined
  readAt = 0
  show(NOTHING)
})
