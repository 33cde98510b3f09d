import type { DocumentMethods } from './documents/methods'
import type { FieldsMethods } from './fields/methods'
import type { InsightsMethods } from './insights/methods'
import type { KernelMethods } from './kernel/methods'
import type { NotifyMethods } from './notify/methods'
import type { PeopleMethods } from './people/methods'
import type { ShellMethods } from './shell/methods'
import type { TimeMethods } from './time/methods'
import type { UndoMethods } from './undo/methods'

/** Every method of the service. Each module declares its own in `model/<module>/methods.ts`. */
export interface Methods
  extends KernelMethods,
    ShellMethods,
    PeopleMethods,
    NotifyMethods,
    TimeMethods,
    DocumentMethods,
    InsightsMethods,
    FieldsMethods,
    UndoMethods {}
