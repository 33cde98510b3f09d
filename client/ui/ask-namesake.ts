import { RpcError } from '../core/rpc'
import { ask } from './ask'

/** Saves a name; where a colleague has the same, only once somebody said that it's meant. */
export async function saveName<Result>(save: (isMeant?: true) => Promise<Result>) {
  try {
    return await save()
  } catch (failure) {
    if (!(failure instanceof RpcError) || failure.code !== 'namesake') throw failure
    const isMeant = await ask({
      title: 'Two people with one name?',
      body: failure.message,
      confirm: 'Use this name',
      tone: 'warn',
    })
    if (!isMeant) throw failure
    return save(true)
  }
}
