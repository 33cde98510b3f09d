import { deserialize, serialize } from 'node:v8'

/** Plain data on its way from one of the crew to another: to copy thousands of records would keep the main process from everybody. */
export interface Packed {
  packed: Uint8Array
}

export const pack = (data: unknown): Packed => ({ packed: serialize(data) })

export const unpack = <Data>({ packed }: Packed): Data => deserialize(packed)
