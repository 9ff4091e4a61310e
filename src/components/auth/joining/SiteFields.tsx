import { Choices, SeveralChoices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';

import {
  CENTRE_SCALES,
  LICENCE_CATEGORIES,
  licenceExpires,
  MODALITIES,
  SIGN_OFF_MODELS,
  type SiteType,
} from './siteTypes';
import type { RegistrationForm } from './useRegistrationForm';

interface SiteFieldsProps {
  type: SiteType;
  form: RegistrationForm;
  /** Of an imaging centre. */
  modalities: readonly string[];
  onModalities: (modalities: readonly string[]) => void;
}

/** What each kind of site is asked for beside its name. */
export function SiteFields(props: SiteFieldsProps) {
  const { type, form } = props;
  switch (type) {
    case 'private_practice':
      return null;
    case 'ppmv':
      return <MedicineStoreFields form={form} />;
    case 'radiology_center':
      return <ImagingCentreFields {...props} />;
    default:
      return (
        <Input
          label="Facility registration / State licence no. (optional)"
          autoCapitalize="characters"
          {...form.bind('registrationNumber')}
        />
      );
  }
}

function ImagingCentreFields({ form: { bind, bindChoice }, modalities, onModalities }: SiteFieldsProps) {
  return (
    <>
      <Choices label="Imaging centre profile" options={CENTRE_SCALES} {...bindChoice('centerScale')} />
      <SeveralChoices
        label="Modalities offered (seeds scan catalog automatically)"
        options={MODALITIES}
        value={modalities}
        // A centre offers one at least.
        onChange={(chosen) => chosen.length > 0 && onModalities(chosen)}
      />
      <Choices
        label="Radiologist report sign-off model"
        options={SIGN_OFF_MODELS}
        {...bindChoice('radiologistSignoffPolicy')}
      />
      <Input
        label="RRBN Facility Reg. (optional)"
        placeholder="RRBN/..."
        autoCapitalize="characters"
        {...bind('rrbnFacilityReg')}
      />
      <Input
        label="NNRA Licence No. (optional)"
        placeholder="NNRA/..."
        autoCapitalize="characters"
        {...bind('nnraLicenseNumber')}
      />
    </>
  );
}

function MedicineStoreFields({ form: { typed, bind, bindChoice } }: Pick<SiteFieldsProps, 'form'>) {
  const expires = licenceExpires(typed.ppmvLicenceCategory);
  return (
    <>
      <Choices
        label="PPMV registration / licence category"
        options={LICENCE_CATEGORIES}
        // Some categories need no expiry date.
        {...bindChoice('ppmvLicenceCategory', 'ppmvLicenceExpiry')}
      />
      <Input
        label={expires ? 'PCN PPMV Licence No.' : 'State / Business Registration No.'}
        autoCapitalize="characters"
        {...bind('ppmvLicenceNumber')}
      />
      <Input
        label={expires ? 'Licence expiry (YYYY-MM-DD)' : 'Licence / renewal expiry (YYYY-MM-DD, optional)'}
        placeholder="2027-12-31"
        {...bind('ppmvLicenceExpiry')}
      />
    </>
  );
}
