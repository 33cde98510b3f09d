import { currentTaskOfRule } from '../../../model/compliance/boot'
import { useCompliance } from '../data/use-compliance'

/** Leads from the name of an obligation to its task, or to the obligation itself. */
export function useRuleLink() {
  const { boot, openTask, setOverlay } = useCompliance()
  return (id: string) => {
    const task = currentTaskOfRule(boot, id)
    const rule = boot.rules.find(rule => rule.id === id)
    if (task) openTask(task.id)
    else if (rule) setOverlay({ kind: 'rule', rule })
  }
}
