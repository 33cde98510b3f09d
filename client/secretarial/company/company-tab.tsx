import { ArticlesSection } from './articles-section'
import { BankAccountsSection } from './bank-accounts-section'
import { BrandingSection } from './branding-section'
import { CapitalSection } from './capital-section'
import { EveryoneSection } from './everyone-section'
import { NumberingSection } from './numbering-section'
import { OfficersSection } from './officers-section'
import { ShareholdersSection } from './shareholders-section'

/** The company as it stood when its book began here, and what can still be put right by hand. */
export const CompanyTab = () => (
  <div className="max-w-4xl">
    <BrandingSection />
    <OfficersSection />
    <ShareholdersSection />
    <CapitalSection />
    <ArticlesSection />
    <BankAccountsSection />
    <NumberingSection />
    <EveryoneSection />
  </div>
)
