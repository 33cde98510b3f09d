/*
 * Joins the event maps of the modules into one type, in which the name of an event leads to the
 * shape of what it carries. Only types are imported, so nothing here runs. Two maps that give the
 * same name incompatible shapes don't compile, so a name has to mean one thing across them.
 */
import type { AssistantEvents } from './assistant/events'
import type { ComplianceEvents } from './compliance/events'
import type { DocumentEvents } from './documents/events'
import type { HiringEvents } from './hiring/events'
import type { IncentiveEvents } from './incentives/events'
import type { KernelEvents } from './kernel/events'
import type { LeadEvents } from './leads/events'
import type { MoneyEvents } from './money/events'
import type { NotifyEvents } from './notify/events'
import type { OutreachEvents } from './outreach/events'
import type { PayrollEvents } from './payroll/events'
import type { PeopleEvents } from './people/events'
import type { SecretarialEvents } from './secretarial/events'
import type { SigningEvents } from './signing/events'
import type { SocialEvents } from './social/events'
import type { TimeEvents } from './time/events'
import type { TrainingEvents } from './training/events'

/** What modules tell each other, inside the transaction in which it happened; outside tools hear of the same. */
export interface Events
  extends AssistantEvents,
    ComplianceEvents,
    DocumentEvents,
    HiringEvents,
    IncentiveEvents,
    KernelEvents,
    LeadEvents,
    MoneyEvents,
    NotifyEvents,
    OutreachEvents,
    PayrollEvents,
    PeopleEvents,
    SecretarialEvents,
    SigningEvents,
    SocialEvents,
    TimeEvents,
    TrainingEvents {}

/**
 * `Events['document.filed']`, for one, is `{ document: string }`, so code generic over a name can
 * type its payload.
 */
export type EventName = keyof Events
