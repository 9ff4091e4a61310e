import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/users/AdminUsersScreen').then((m) => m.AdminUsersScreen));
