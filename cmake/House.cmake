# The rooms of the house, from the ground up. A room sees the rooms that it names and those that these name
# in turn, and no others.
room(platform/text)
room(platform/files USES platform/text)
room(platform/xml USES platform/files LIBRARIES PkgConfig::pugixml)
room(platform/system USES platform/files)
room(platform/graphics USES platform/text)
room(platform/images USES platform/graphics platform/files
     LIBRARIES PkgConfig::libjpeg PkgConfig::libpng PkgConfig::lcms2 PkgConfig::libexif PkgConfig::zlib)
room(platform/glyphs USES platform/graphics LIBRARIES PkgConfig::freetype2 PkgConfig::fontconfig)
room(platform/net USES platform/files LIBRARIES PkgConfig::libcurl Qt6::Network)
room(platform/archive USES platform/files LIBRARIES PkgConfig::libzip)
room(platform/application WINDOWS)
room(platform/forms WINDOWS USES platform/application platform/system)
room(platform/controls WINDOWS USES platform/forms platform/images)
room(platform/thumbnails WINDOWS USES platform/controls)
room(platform/print WINDOWS USES platform/forms LIBRARIES Qt6::PrintSupport)
room(platform/web WINDOWS USES platform/forms LIBRARIES Qt6::WebEngineWidgets)

room(foundation/core USES platform/files platform/system)
room(foundation/xml USES foundation/core platform/xml)
room(foundation/tools USES foundation/xml platform/graphics platform/net LIBRARIES PkgConfig::zlib)
room(foundation/archives USES foundation/tools platform/archive)
room(foundation/imaging USES foundation/tools platform/images)
room(foundation/config USES foundation/tools platform/net)
room(foundation/net USES foundation/config)

room(layout/types USES foundation/core platform/graphics)
room(layout/distribution USES foundation/core)
room(catalogue/model USES layout/types)
room(catalogue/readers USES catalogue/model foundation/xml)

room(foundation/app WINDOWS USES foundation/net foundation/archives catalogue/readers platform/forms)
room(foundation/reports WINDOWS USES foundation/app)

room(shell/skin WINDOWS USES foundation/app platform/thumbnails TESTS_USE shell/dialogs)
room(shell/modules WINDOWS USES shell/skin TESTS_USE shell/services)
room(shell/dialogs WINDOWS USES shell/modules platform/print TESTS_USE shell/services)
room(shell/services WINDOWS USES shell/dialogs foundation/reports platform/web)
room(shell/thumbnails WINDOWS USES foundation/app platform/thumbnails TESTS_USE shell/dialogs)

room(catalogue/reference USES foundation/net)
room(catalogue/lookups USES catalogue/readers catalogue/reference foundation/app)
room(catalogue/ui WINDOWS USES catalogue/lookups shell/dialogs)

room(document/storage USES foundation/xml foundation/core platform/xml platform/images)
room(document/graphics USES document/storage platform/glyphs)
room(document/shapes USES document/graphics)
room(document/drawn USES document/shapes)
room(document/text USES document/drawn)
room(document/effects USES document/drawn)
room(document/photos USES document/effects document/text)
room(document/model USES document/effects document/text TESTS_USE document/photos)
room(document/tools USES document/model document/photos foundation/app foundation/imaging)
room(document/crop WINDOWS USES document/photos shell/dialogs)
room(document/view WINDOWS USES document/model document/photos foundation/app platform/print)

room(layout/auto USES document/tools)

room(projects/model USES catalogue/readers foundation/app)
room(projects/readers USES projects/model)
room(projects/files USES projects/readers document/tools)
room(projects/ui WINDOWS USES projects/files shell/dialogs)

room(layout/service USES layout/auto catalogue/lookups TESTS_USE editors/common/operations)

room(editors/special USES projects/files catalogue/lookups TESTS_USE basket/pricing shell/dialogs)
room(editors/common/helpers WINDOWS USES projects/files catalogue/lookups shell/dialogs
     TESTS_USE editors/common/operations)
room(editors/common/templates WINDOWS USES editors/common/helpers shell/thumbnails TESTS_USE editors/common/operations)
room(editors/common/operations WINDOWS USES editors/common/templates shell/services)
room(editors/common/pool WINDOWS USES editors/common/operations)
room(editors/common/poolframes WINDOWS USES editors/common/pool)
room(projects/editing WINDOWS USES editors/common/operations)
room(projects/upgrade WINDOWS USES projects/editing TESTS_USE catalogue/ui)

room(basket/model USES projects/files)
room(shell/settings WINDOWS USES shell/dialogs basket/model TESTS_USE editors/common/operations)
room(shell/info WINDOWS USES shell/dialogs foundation/reports TESTS_USE editors/common/operations)
room(basket/context USES basket/model catalogue/lookups shell/modules TESTS_USE basket/pricing)
room(basket/pricing USES basket/context)
room(basket/account USES basket/model TESTS_USE sampleshop)
room(basket/customer WINDOWS USES basket/account basket/pricing shell/dialogs TESTS_USE sampleshop)
room(basket/dialogs WINDOWS USES basket/customer)
room(basket/checkout USES basket/dialogs editors/special projects/upgrade shell/services)
room(basket/ui WINDOWS USES basket/checkout TESTS_USE shell/mainwindow sampleshop)

room(shell/productstart WINDOWS USES editors/common/pool editors/special)
room(shell/startscreen WINDOWS USES shell/productstart catalogue/ui)
room(shell/designselection WINDOWS USES shell/startscreen layout/service)

room(editors/creative/context WINDOWS USES editors/common/operations document/view)
room(editors/creative/dialogs WINDOWS USES editors/creative/context)
room(editors/creative/lookdialogs WINDOWS USES editors/creative/dialogs)
room(editors/creative/questions WINDOWS USES editors/creative/dialogs editors/common/poolframes)
room(editors/creative/preview WINDOWS USES editors/creative/dialogs editors/special)
room(editors/creative/poolwindow WINDOWS USES editors/creative/dialogs editors/common/poolframes shell/productstart)
room(editors/creative/photos WINDOWS USES editors/creative/poolwindow)
room(editors/creative/pages WINDOWS USES editors/creative/preview projects/editing TESTS_USE catalogue/ui)
room(editors/creative/interaction WINDOWS USES editors/creative/context document/crop)
room(editors/creative/look WINDOWS USES editors/creative/lookdialogs document/crop
     TESTS_USE editors/creative/interaction)
room(editors/creative/content WINDOWS USES editors/creative/lookdialogs)
room(editors/creative/extras WINDOWS USES editors/creative/lookdialogs
     LIBRARIES PkgConfig::libqrencode PkgConfig::hunspell TEST_LIBRARIES PkgConfig::zxing)
room(layout/panels WINDOWS USES editors/creative/content layout/auto TESTS_USE editors/creative/photos)
room(layout/calendar WINDOWS USES editors/creative/preview layout/service
     TESTS_USE editors/creative/pages sampleshop)
room(layout/assistant WINDOWS
     USES layout/auto layout/distribution editors/creative/dialogs projects/editing editors/common/poolframes shell/productstart
     TESTS_USE editors/creative/frame)
room(editors/creative/frame WINDOWS
     USES layout/assistant editors/creative/questions
          editors/creative/photos editors/creative/pages editors/creative/interaction editors/creative/content basket/model
          editors/creative/look editors/creative/extras layout/calendar layout/panels)

room(basket/offers WINDOWS USES basket/customer shell/productstart
     TESTS_USE sampleshop editors/common/operations)
room(basket/feedback WINDOWS USES basket/customer TESTS_USE sampleshop)

room(ordering/generation USES basket/pricing layout/service TESTS_USE editors/common/operations)
room(ordering/service USES ordering/generation basket/account TESTS_USE sampleshop)
room(ordering/transfer WINDOWS USES ordering/service basket/customer shell/services
     TESTS_USE sampleshop basket/ui shell/mainwindow)
room(ordering/disc WINDOWS USES ordering/transfer TESTS_USE sampleshop basket/ui shell/mainwindow)
room(ordering/payment WINDOWS USES ordering/transfer TESTS_USE sampleshop basket/ui shell/mainwindow)

room(projects/transfer USES projects/upgrade editors/special)
room(projects/list WINDOWS USES projects/transfer editors/creative/questions editors/creative/preview basket/model)

room(shell/mainwindow WINDOWS USES shell/designselection basket/offers basket/feedback projects/list
     TESTS_USE sampleshop)

room(app/start WINDOWS USES shell/settings shell/info
     shell/mainwindow editors/creative/frame catalogue/ui projects/ui basket/ui ordering/payment ordering/disc
     TESTS_USE sampleshop)

room(sampleshop/calendars OUTSIDE USES platform/graphics)
# Of foundation/config it takes the scrambler alone.
room(sampleshop OUTSIDE USES sampleshop/calendars foundation/config platform/archive platform/images
     LIBRARIES PkgConfig::cpp-httplib)

test_support(USES platform/application platform/images LIBRARIES Qt6::Network)
# Only input that comes by the window system waits when the program says so; Qt Test's is delivered at once.
target_include_directories(app_start_test SYSTEM PRIVATE ${Qt6Gui_PRIVATE_INCLUDE_DIRS})
