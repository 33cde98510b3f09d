import { RpcError, rpc } from '../core/rpc'
import { ask } from './ask'

/** Saves an address; where somebody who left had it, only once an admin said that somebody else has it now. */
export async function saveAddress<Result>(address: string, save: () => Promise<Result>) {
  try {
    return await save()
  } catch (failure) {
    if (!(failure instanceof RpcError) || failure.code !== 'former') throw failure
    const isGivenOn = await ask({
      title: 'Does somebody else have this address now?',
      body: failure.message,
      confirm: 'Yes, somebody else',
      tone: 'warn',
    })
    if (!isGivenOn) throw failure
    await rpc('people.address.release', address)
    return save()
  }
}
