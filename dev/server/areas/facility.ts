import type { Area } from '../api';
import { profileOf } from '../records/facilityProfiles';

export const facilityArea: Area = {
  'GET /facilities/:id/profile': ({ param }, world) => profileOf(world, param('id')),
};
