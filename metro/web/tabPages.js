import { useState } from 'react';

// The package exports only its index.
import { PanResponderAdapter } from '../../node_modules/react-native-tab-view/lib/module/PanResponderAdapter';
import { SceneView as OriginalSceneView } from '../../node_modules/react-native-tab-view/lib/module/SceneView';

/**
 * A covered screen measures 0 in a browser, and without a width the library unmounts every page but the current
 * one. This keeps the last real size, so that the pages keep their state as they do on phones.
 */
const withKeptLayout = (Component) =>
  function KeptLayout({ layout, ...rest }) {
    const [kept, setKept] = useState(layout);
    if (layout.width > 0 && layout !== kept) setKept(layout);
    return <Component {...rest} layout={kept} />;
  };

export const Pager = withKeptLayout(PanResponderAdapter);
export const SceneView = withKeptLayout(OriginalSceneView);
