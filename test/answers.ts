import { apiClient } from '@/core/api/http';

/**
 * Lets a test wait until the app has taken the answers to all that it has posted, those to follow-up
 * requests included: also where an answer is meant to change nothing. The requests are really sent.
 */
export function watchAnswers(): () => Promise<void> {
  const post = jest.spyOn(apiClient, 'post');
  return async () => {
    let asked: number;
    do {
      asked = post.mock.results.length;
      await Promise.allSettled(post.mock.results.map(({ value }) => value));
      await new Promise((done) => setImmediate(done));
    } while (asked < post.mock.results.length);
  };
}
