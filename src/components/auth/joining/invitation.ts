import { fieldsOf, text } from '@/core/base/readers';

export interface Invitation {
  token: string;
  /** A patient's belongs in another app. */
  isForPatient: boolean;
  /** The counter app would serve as well. */
  suitsCounter: boolean;
  facilityType?: string;
  facilityName?: string;
  recipientName?: string;
  recipientEmail?: string;
  inviterName?: string;
  note?: string;
  /** The role in words. */
  label?: string;
  description?: string;
}

const COUNTER_ROLES = ['medicine_store_attendant', 'pharmacy_admin', 'pharmacist'];
const COUNTER_SITES = ['pharmacy', 'ppmv', 'medicine_store', 'patent_medicine'];

export function readInvitation(answer: unknown, token: string): Invitation {
  const invitation = fieldsOf(answer);
  const { role, inviteType, facilityType } = invitation;
  const roleMeta = fieldsOf(invitation.roleMeta);
  const isOneOf = (names: string[], name: unknown) => typeof name === 'string' && names.includes(name.toLowerCase());
  return {
    token: text(invitation.token) ?? token,
    isForPatient: role === 'patient' && inviteType !== 'facility',
    suitsCounter: isOneOf(COUNTER_ROLES, role) || isOneOf(COUNTER_SITES, facilityType),
    facilityType: text(facilityType),
    facilityName: text(invitation.facilityName),
    recipientName: text(invitation.recipientName),
    recipientEmail: text(invitation.recipientEmail),
    inviterName: text(invitation.inviterName),
    note: text(invitation.note),
    label: text(roleMeta.label),
    description: text(roleMeta.description),
  };
}
