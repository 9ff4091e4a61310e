import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export const healthEducationApi = {
  articles: (query?: Query) => apiClient.get('/health-education/articles', query),
  article: (id: Id) => apiClient.get(path`/health-education/articles/${id}`),
  categories: () => apiClient.get('/health-education/categories'),
  toggleBookmark: (id: Id, bookmarked: boolean) =>
    apiClient.post(path`/health-education/articles/${id}/bookmark`, { bookmarked }),
  bookmarks: () => apiClient.get('/health-education/bookmarks'),
};
