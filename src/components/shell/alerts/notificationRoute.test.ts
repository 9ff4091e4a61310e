/*
 * Pins where notifications lead, one row for each mix of fields and role. The rows cover the order
 * of the rules, the fallbacks when no usable id is given, and ids that could otherwise alter the
 * address.
 */
import { notificationRoute } from './notificationRoute';

// Undefined means the notification leads nowhere. The type is matched whatever its case, the url
// is not: '/Consult/12' meets no rule. A numeric id such as 42 isn't taken as an id, so that row
// falls back to the schedule. An id of '..' is refused, while '../admin/users?x#y' survives as one
// encoded segment.
test.each<[data: object, role: string | undefined, route: string | undefined]>([
  [{ type: 'Patient_Joined_Queue' }, 'midwife', undefined],
  [{ type: 'patient_joined_queue' }, 'hospital_admin', '/(tabs)/board'],
  [{ type: 'patient_joined_queue' }, 'care_home_nurse', '/(tabs)/queue'],
  [{ type: 'patient_joined_queue' }, undefined, '/(tabs)/queue'],
  [{ type: 'academy_reminder' }, 'nurse', undefined],
  [{ type: 'academy_reminder' }, 'pharmacy_admin', '/training'],
  [{ type: 'intake_emergency_pre_arrival', url: '/intake?x=1&sessionId=ab_1.c:d-e' }, 'nurse', '/emergency/ab_1.c:d-e'],
  [{ type: 'intake_emergency_pre_arrival', url: '/intake?mysessionId=1' }, 'nurse', undefined],
  [{ type: 'intake_emergency_pre_arrival', url: '/intake?sessionId=..' }, 'nurse', undefined],
  [{ type: 'new_message' }, 'nurse', '/messages'],
  [{ type: 'new_message', referenceId: 'r1' }, 'nurse', '/messages/r1'],
  [{ type: 'new_message', conversationId: '..' }, 'nurse', '/messages'],
  [{ type: 'new_message', conversationId: '../admin/users?x#y' }, 'nurse', '/messages/..%2Fadmin%2Fusers%3Fx%23y'],
  [{ type: 'whatsapp_triage', referenceId: 'r1' }, 'doctor', '/(tabs)/queue'],
  [{ type: 'appointment_reminder', consultationId: 42 }, 'doctor', '/(tabs)/schedule'],
  [{ type: 'lab_result_ready', url: '/schedule/2' }, 'doctor', '/(tabs)/schedule'],
  [{ type: 'inpatient_note', url: '', admissionId: 'a1' }, 'nurse', '/admission/a1'],
  [{ type: 'lab_result_ready', consultationId: 'c1' }, 'doctor', '/consult/c1'],
  [{ type: 'lab_result_ready' }, 'doctor', '/(tabs)/lab'],
  [{ type: 'note', url: '/Consult/12' }, 'doctor', undefined],
  [{ type: 'security_alert' }, 'nurse', '/alerts'],
  [{ type: 'security_new_device' }, 'nurse', '/(tabs)/profile'],
  [{ type: 'delivery_assigned', referenceId: 'd1', url: '/x' }, 'delivery_agent', '/(tabs)/deliveries'],
])('%j leads a %s to %s', (data, role, route) => {
  expect(notificationRoute(data, role)).toBe(route);
});
