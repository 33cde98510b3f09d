import type { CompanyModule } from '../../../model/company/details'
import type { ChangeCall } from '../../kernel/call'

/** Something that outside tools can have done here. */
export interface Hook {
  /** as whoever sets a tool up reads it */
  label: string
  /** the part of the product that it belongs to, where not every company has that */
  module?: CompanyModule
  /** in the name of an owner; answers what it made */
  run(call: ChangeCall, fields: unknown): object
}
