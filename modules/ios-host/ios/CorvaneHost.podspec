Pod::Spec.new do |s|
  s.name = 'CorvaneHost'
  s.platforms = { ios: '16.4' }
  s.swift_version = '5.9'
  s.static_framework = true
  s.pod_target_xcconfig = { 'DEFINES_MODULE' => 'YES' }
  s.source_files = '*.swift'
  s.dependency 'ExpoModulesCore'

  # CocoaPods refuses a pod without these, though this one is never published.
  s.version = '1.0.0'
  s.summary = 'What the app needs from iOS besides its JavaScript'
  s.homepage = 'https://docs.expo.dev/modules/'
  s.author = 'Corvane'
  s.source = { git: '' }
end
