import { fireEvent, screen } from '@testing-library/react-native';

import { renderStack } from '@test/renderStack';

import { ActivityList } from './ActivityList';

test('a page without rows still leads to the other pages', async () => {
  const openPage = jest.fn();
  const data = { infos: [], current_page: 1, total_comment_count: 31 };
  await renderStack('MyActivity', () => (
    <ActivityList
      query={{ data, isLoading: false, isError: false, refetch: jest.fn() }}
      totalField="total_comment_count"
      emptyText="댓글이 없습니다."
      toRow={jest.fn()}
      onPageChange={openPage}
    />
  ));
  screen.getByText('댓글이 없습니다.');
  fireEvent.press(screen.getByLabelText('2페이지'));
  expect(openPage).toHaveBeenCalledWith(2);
});
