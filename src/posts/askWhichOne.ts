import { Popup } from '@/ui/overlays/Popup';

type Choice = { thing: '게시글이' | '댓글이'; takePublished: () => void; takeOwn: () => void };

/** What somebody is changing has changed meanwhile, on another device. The later text must not replace it unasked. */
export const askWhichOne = ({ thing, takePublished, takeOwn }: Choice) =>
  Popup.show({
    title: `${thing} 그동안 변경되었습니다.`,
    description: '어느 글을 이어서 수정하시겠습니까?',
    leftButtonTitle: '게시된 글',
    leftButtonPressed: takePublished,
    rightButtonTitle: '수정하던 글',
    rightButtonPressed: takeOwn,
  });
