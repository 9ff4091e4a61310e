import { adminToolsApi } from '@/core/api/endpoints/platformAdmin';
import { figureOf, rowsOf, wordOf } from '@/core/rules/answers';
import { dots, titleCase } from '@/core/rules/words';

export interface ExpiringCredential {
  name: string;
  caption: string;
  isExpired: boolean;
  daysLeft?: number;
}

export const loadLicences = async (): Promise<ExpiringCredential[]> =>
  rowsOf(await adminToolsApi.expiringCredentials(90), (licence) => ({
    name: wordOf(licence.name, licence.email, 'Staff'),
    caption: dots(titleCase(licence.role), wordOf(licence.licenseNumber)),
    isExpired: Boolean(licence.isExpired),
    daysLeft: figureOf(licence.daysUntilExpiry),
  }));
