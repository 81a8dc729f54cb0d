import { StyleSheet, View } from 'react-native';

import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors, colorTheme } from '@/core/theme';
import { handleLinkPreviewValueChangeAction } from '@/posts/editorSlice';
import { BareInput } from '@/posts/inputs/BareInput';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { useDebouncedState } from '@/posts/inputs/useDebouncedState';
import type { LinkEntry, LinkPreview } from '@/posts/mixedContent';
import { EventButton } from '@/ui/buttons/EventButton';
import { RemoveButton } from '@/ui/buttons/RemoveButton';
import { Icon } from '@/ui/icons/Icon';
import { Toast } from '@/ui/overlays/Toast';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { removeLink } from './removals';
import { loadLinkPreviewAction } from '../postWorkers';
import { findLinkAddress, INVALID_LINK_MESSAGE } from '../rules/linkAddress';

const HEIGHT = 66;
const HINT = '링크를 입력해주세요.';

type Props = {
  idx: number;
  link: LinkEntry;
  /** It stands in the body, where the text block after it makes the gap. */
  isNewEditor?: boolean;
};

/** A link of the post: a field for its address, and once that is confirmed, its preview. */
export const LinkPreviewer = ({ idx, link, isNewEditor }: Props) => (
  <View style={[styles.box, !isNewEditor && styles.listed]}>
    {link.data?.link ? <Preview {...link.data} /> : <AddressField idx={idx} link={link} />}
    <RemoveButton label="링크 삭제" onPress={() => removeLink(idx)} />
  </View>
);

function AddressField({ idx, link }: Props) {
  const dispatch = useAppDispatch();
  // One flag for all links: the server reads one address at a time.
  const isParsing = useAppSelector(({ community }) => community.isLinkPreviewDataFetching);
  const write = (value: string) => dispatch(handleLinkPreviewValueChangeAction({ idx, key: 'url', value }));
  const [typed, setTyped] = useDebouncedState(write, undefined, link.url);
  const hasUrl = !!link.url;

  function confirm(): void {
    flushPendingInputs();
    const url = findLinkAddress(typed);
    if (url) dispatch(loadLinkPreviewAction({ idx, url }));
    else if (typed.trim()) Toast.show(INVALID_LINK_MESSAGE);
  }

  return (
    <View style={styles.address}>
      <BareInput
        accessibilityLabel="링크"
        autoCorrect={false}
        inputMode="url"
        placeholder={HINT}
        style={styles.input}
        value={typed}
        onChangeText={setTyped}
        onSubmitEditing={confirm}
      />
      {!isParsing && (
        <EventButton style={[styles.confirm, hasUrl && styles.ready]} onPress={confirm}>
          <Typography.L12 color={hasUrl ? Colors.base.white : Colors.base.grey500}>확인</Typography.L12>
        </EventButton>
      )}
    </View>
  );
}

const Preview = ({ title, image, link }: LinkPreview) => (
  <>
    <View style={styles.picture}>
      {image ? (
        <CachedImage source={{ uri: image }} resizeMode="cover" style={styles.image} />
      ) : (
        <Icon name="link" color={Colors.base.grey500} />
      )}
    </View>
    <View style={styles.texts}>
      {!!title && <Typography.H14 numberOfLines={1}>{title}</Typography.H14>}
      <Typography.L12 numberOfLines={1} isUnderline color={colorTheme.extendedBlue.blue400}>
        {link}
      </Typography.L12>
    </View>
  </>
);

const centered = { alignItems: 'center', justifyContent: 'center' } as const;

const styles = StyleSheet.create({
  box: {
    height: HEIGHT,
    marginHorizontal: 20,
    flexDirection: 'row',
    borderRadius: 4,
    backgroundColor: Colors.base.grey100,
  },
  listed: { marginBottom: 24 },
  address: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    paddingLeft: 14,
    paddingRight: 32,
  },
  input: { maxWidth: '80%', height: '100%', fontSize: 12 },
  confirm: { ...centered, width: 38, height: 26, borderRadius: 4, backgroundColor: Colors.base.grey300 },
  ready: { backgroundColor: Colors.primary.red_kavrin },
  picture: {
    ...centered,
    width: HEIGHT,
    borderTopLeftRadius: 4,
    borderBottomLeftRadius: 4,
    overflow: 'hidden',
    backgroundColor: Colors.base.grey200,
  },
  image: { width: HEIGHT, height: HEIGHT },
  texts: { flex: 1, justifyContent: 'center', gap: 8, paddingHorizontal: 14 },
});
