import { type AiAppMethods, aiAppTraits } from './ai-apps/methods'
import { type AssistantMethods, assistantTraits } from './assistant/methods'
import { type CareersMethods, careersTraits } from './careers/methods'
import { type ChatMethods, chatTraits } from './chat/methods'
import { type ComplianceMethods, complianceTraits } from './compliance/methods'
import { type ConnectorMethods, connectorTraits } from './connectors/methods'
import { type DocumentMethods, documentTraits } from './documents/methods'
import { type FieldsMethods, fieldTraits } from './fields/methods'
import { type GradeMethods, gradeTraits } from './grades/methods'
import { type HiringMethods, hiringTraits } from './hiring/methods'
import { type IncentiveMethods, incentiveTraits } from './incentives/methods'
import { type InsightsMethods, insightTraits } from './insights/methods'
import { type JourneyMethods, journeyTraits } from './journeys/methods'
import { type KernelMethods, kernelTraits } from './kernel/methods'
import { type LeadMethods, leadTraits } from './leads/methods'
import { type LetterRequestMethods, letterRequestTraits } from './letters/request-methods'
import { type SendingMethods, sendingTraits } from './letters/sending-methods'
import { type LetterSetupMethods, letterSetupTraits } from './letters/setup-methods'
import { type MoneyMethods, moneyTraits } from './money/methods'
import { type NoticeMethods, noticeTraits } from './notices/methods'
import { type NotifyMethods, notifyTraits } from './notify/methods'
import { type OperatorMethods, operatorTraits } from './operator/methods'
import { type OutreachMethods, outreachTraits } from './outreach/methods'
import { type PackMethods, packTraits } from './packs/methods'
import { type PayrollMethods, payrollTraits } from './payroll/methods'
import { type PeopleMethods, peopleTraits } from './people/methods'
import { type ProjectMethods, projectTraits } from './projects/methods'
import { type SecretarialMethods, secretarialTraits } from './secretarial/methods'
import { type SetupMethods, setupTraits } from './setup/methods'
import { type ShellMethods, shellTraits } from './shell/methods'
import { type SigningMethods, signingTraits } from './signing/methods'
import { type SocialMethods, socialTraits } from './social/methods'
import { type TimeMethods, timeTraits } from './time/methods'
import { type TrainingMethods, trainingTraits } from './training/methods'
import { type UndoMethods, undoTraits } from './undo/methods'

/** Every method of the service. Each module declares its own in `model/<module>/methods.ts`. */
export interface Methods
  extends KernelMethods,
    AiAppMethods,
    AssistantMethods,
    CareersMethods,
    ChatMethods,
    ComplianceMethods,
    SetupMethods,
    ConnectorMethods,
    ShellMethods,
    PayrollMethods,
    MoneyMethods,
    OperatorMethods,
    OutreachMethods,
    PackMethods,
    PeopleMethods,
    NoticeMethods,
    NotifyMethods,
    TimeMethods,
    DocumentMethods,
    ProjectMethods,
    GradeMethods,
    HiringMethods,
    IncentiveMethods,
    JourneyMethods,
    LeadMethods,
    TrainingMethods,
    LetterRequestMethods,
    LetterSetupMethods,
    InsightsMethods,
    FieldsMethods,
    SigningMethods,
    SendingMethods,
    SocialMethods,
    SecretarialMethods,
    UndoMethods {}

/** What names don't tell of some of them. */
export const TRAITS = {
  ...aiAppTraits,
  ...assistantTraits,
  ...careersTraits,
  ...chatTraits,
  ...complianceTraits,
  ...connectorTraits,
  ...documentTraits,
  ...fieldTraits,
  ...gradeTraits,
  ...hiringTraits,
  ...incentiveTraits,
  ...trainingTraits,
  ...insightTraits,
  ...journeyTraits,
  ...kernelTraits,
  ...leadTraits,
  ...letterRequestTraits,
  ...letterSetupTraits,
  ...moneyTraits,
  ...noticeTraits,
  ...notifyTraits,
  ...operatorTraits,
  ...outreachTraits,
  ...packTraits,
  ...payrollTraits,
  ...peopleTraits,
  ...projectTraits,
  ...secretarialTraits,
  ...sendingTraits,
  ...setupTraits,
  ...shellTraits,
  ...signingTraits,
  ...socialTraits,
  ...timeTraits,
  ...undoTraits,
}
