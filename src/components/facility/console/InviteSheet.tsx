import { facilityAdminApi } from '@/core/api/endpoints/facilityAdmin';
import { labelOf, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { FormSheet } from '@/ui/sheets/FormSheet';

const FRONT_DESK = { receptionist: 'Receptionist (front desk)' };

const INVITE_ROLES: Record<string, Record<string, string>> = {
  pharmacy: {
    pharmacist: 'Pharmacist',
    pharmacy_admin: 'Pharmacy Admin',
    medicine_store_attendant: 'Medicine store attendant',
  },
  hospital: {
    doctor: 'Doctor',
    nurse: 'Nurse',
    hospital_admin: 'Hospital Admin',
    midwife: 'Midwife',
    anaesthesia_provider: 'Anaesthesia Provider',
    theatre_nurse: 'Theatre Nurse',
    blood_bank_scientist: 'Blood Bank Scientist',
    dialysis_nurse: 'Dialysis Nurse',
    surveillance_officer: 'Surveillance Officer',
    mortuary_attendant: 'Mortuary Attendant',
    quality_officer: 'Quality Officer',
    ...FRONT_DESK,
  },
  clinic: {
    doctor: 'Doctor',
    nurse: 'Nurse',
    clinic_admin: 'Clinic Admin',
    midwife: 'Midwife',
    quality_officer: 'Quality Officer',
    ...FRONT_DESK,
  },
  laboratory: {
    lab_technician: 'Lab Tech / MLS',
    lab_admin: 'Lab Admin',
    doctor: 'Doctor (Pathologist)',
    nurse: 'Nurse (Phlebotomy)',
    receptionist: 'Receptionist (Front Desk)',
  },
  care_home: {
    caregiver: 'Caregiver',
    care_home_nurse: 'Care Home Nurse',
    care_home_admin: 'Care Home Admin',
    ...FRONT_DESK,
  },
  radiology_center: { rad_technician: 'Rad Tech', rad_admin: 'Rad Admin', doctor: 'Doctor (radiologist)' },
};

interface InviteSheetProps {
  visible: boolean;
  facilityId: string;
  /** As the server knows it; empty until it has said. */
  facilityType: string;
  refresh: () => unknown;
  onClose: () => void;
}

export function InviteSheet({ facilityId, facilityType, ...sheet }: InviteSheetProps) {
  const roles = Object.entries({ default: 'Default', ...labelOf(INVITE_ROLES, facilityType, {}) });
  return (
    <FormSheet
      {...sheet}
      thing={`staff invitation ${facilityId}`}
      title="Invite staff"
      fields={[
        { name: 'firstName', label: 'First name', half: true },
        { name: 'lastName', label: 'Last name', half: true },
        { name: 'email', label: 'Email', keyboardType: 'email-address', autoCapitalize: 'none' },
        { name: 'phone', label: 'Phone (optional)', keyboardType: 'phone-pad' },
        { name: 'role', label: 'Role', options: roles.map(([value, label]) => ({ value, label })) },
      ]}
      initial={{ role: 'default' }}
      check={({ firstName, lastName, email }) =>
        [firstName, lastName, email].some((typed) => !typed.trim()) && 'First name, last name and email are required'
      }
      submit="Send invitation"
      send={({ firstName, lastName, email, phone, role }) =>
        facilityAdminApi.inviteStaff(facilityId, {
          email: email.trim(),
          firstName: firstName.trim(),
          lastName: lastName.trim(),
          phone: phone.trim() || undefined,
          role: role === 'default' ? undefined : role,
        })
      }
      ok="Invitation sent"
      fail="Could not send invite"
      buzz="success"
    >
      <Caption
        text={`Available roles depend on your facility type${facilityType && ` (${titleCase(facilityType)})`}.`}
      />
    </FormSheet>
  );
}
