// The original module imports all of React Native, only to export `InteractionManager`.
export { default as InteractionManager } from 'react-native-web/dist/exports/InteractionManager';
