# The rooms of the house, folder by folder from the ground up. A room sees the rooms that it names and those that these
# name in turn, and no others. It can name only rooms that are listed before it: a step up ends the build.

# platform/: general tools, no photo product.
room(platform/text)
room(platform/files USES platform/text)
room(platform/xml USES platform/files LIBRARIES PkgConfig::pugixml)
room(platform/system USES platform/files)
room(platform/graphics USES platform/text)
room(platform/images USES platform/graphics platform/system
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

# foundation/: logs, XML, settings, files, connections.
room(foundation/core USES platform/files platform/system)
room(foundation/xml USES foundation/core platform/xml)
room(foundation/tools USES foundation/xml platform/graphics platform/net LIBRARIES PkgConfig::zlib)
room(foundation/archives USES foundation/tools platform/archive)
room(foundation/imaging USES foundation/tools platform/images)
room(foundation/config USES foundation/tools platform/net)
room(foundation/net USES foundation/config)

# catalogue/: what the shop's files say.
room(catalogue/types USES foundation/core platform/graphics)
room(catalogue/model USES catalogue/types)
room(catalogue/readers USES catalogue/model foundation/xml)
room(catalogue/reference USES foundation/net)

# shell/: what every window stands on.
room(shell/state WINDOWS USES foundation/net foundation/archives catalogue/readers platform/forms)
room(shell/reports WINDOWS USES shell/state)
room(shell/skin WINDOWS USES shell/state platform/thumbnails TESTS_USE shell/dialogs)
room(shell/modules WINDOWS USES shell/skin TESTS_USE shell/services)
room(shell/dialogs WINDOWS USES shell/modules platform/print TESTS_USE shell/services)
room(shell/services WINDOWS USES shell/dialogs shell/reports platform/web)
room(shell/thumbnails WINDOWS USES shell/state platform/thumbnails TESTS_USE shell/dialogs)

# products/: what windows ask of the catalogue: look-ups, prices.
room(products/lookups USES catalogue/readers catalogue/reference shell/state)
room(products/windows WINDOWS USES products/lookups shell/dialogs)

# document/: pages.
room(document/storage USES foundation/xml foundation/core platform/xml platform/images)
room(document/graphics USES document/storage platform/glyphs)
room(document/shapes USES document/graphics)
room(document/drawn USES document/shapes)
room(document/text USES document/drawn)
room(document/effects USES document/drawn)
room(document/photos USES document/effects document/text shell/state)
room(document/model USES document/effects document/text TESTS_USE document/photos)
room(document/tools USES document/model document/photos shell/state foundation/imaging)
room(document/crop WINDOWS USES document/photos shell/dialogs)
room(document/view WINDOWS USES document/model document/photos shell/state platform/print)

# projects/: saved projects.
room(projects/model USES catalogue/readers shell/state)
room(projects/readers USES projects/model)
room(projects/files USES projects/readers document/tools)
room(projects/ui WINDOWS USES projects/files shell/dialogs)

# layout/: where photos go, and calendar designs.
room(layout/distribution USES foundation/core)
room(layout/auto USES document/tools)
room(layout/designservice USES layout/auto products/lookups TESTS_USE operations/pages)

# operations/: making and changing projects, with no editor open.
room(operations/photowall USES projects/files products/lookups TESTS_USE basket/pricing shell/dialogs)
room(operations/shapes WINDOWS USES projects/files products/lookups shell/dialogs
     TESTS_USE operations/pages)
room(operations/templates WINDOWS USES operations/shapes shell/thumbnails TESTS_USE operations/pages)
room(operations/pages WINDOWS USES operations/templates shell/services)
room(operations/pool WINDOWS USES operations/pages)
room(operations/photolist WINDOWS USES operations/pool)
room(operations/books WINDOWS USES operations/pages)
room(operations/upgrade WINDOWS USES operations/books TESTS_USE products/windows)
room(operations/newproject WINDOWS USES operations/pool operations/photowall)

# basket/: the basket.
room(basket/model USES projects/files)
room(basket/context USES basket/model products/lookups shell/modules TESTS_USE basket/pricing)
room(basket/pricing USES basket/context)
room(basket/account USES basket/model TESTS_USE sampleshop)
room(basket/customer WINDOWS USES basket/account basket/pricing shell/dialogs TESTS_USE sampleshop)
room(basket/dialogs WINDOWS USES basket/customer)
room(basket/checkout USES basket/dialogs operations/photowall operations/upgrade shell/services)
room(basket/ui WINDOWS USES basket/checkout TESTS_USE home/window sampleshop)
room(basket/offers WINDOWS USES basket/customer operations/newproject
     TESTS_USE sampleshop operations/pages)
room(basket/feedback WINDOWS USES basket/customer TESTS_USE sampleshop)

# editors/: the page editor and the assistant.
room(editors/creative/context WINDOWS USES operations/pages document/view)
room(editors/creative/dialogs WINDOWS USES editors/creative/context)
room(editors/creative/lookdialogs WINDOWS USES editors/creative/dialogs)
room(editors/creative/questions WINDOWS USES editors/creative/dialogs operations/photolist)
room(editors/creative/preview WINDOWS USES editors/creative/dialogs operations/photowall)
room(editors/creative/poolwindow WINDOWS USES editors/creative/dialogs operations/photolist operations/newproject)
room(editors/creative/photos WINDOWS USES editors/creative/poolwindow document/crop)
room(editors/creative/pages WINDOWS USES editors/creative/preview operations/books TESTS_USE products/windows)
room(editors/creative/interaction WINDOWS USES editors/creative/context document/crop)
room(editors/creative/look WINDOWS USES editors/creative/lookdialogs document/crop
     TESTS_USE editors/creative/interaction)
room(editors/creative/content WINDOWS USES editors/creative/lookdialogs)
room(editors/creative/extras WINDOWS USES editors/creative/lookdialogs
     LIBRARIES PkgConfig::libqrencode PkgConfig::hunspell TEST_LIBRARIES PkgConfig::zxing)
room(editors/creative/suggestions WINDOWS USES editors/creative/content layout/auto TESTS_USE editors/creative/photos)
room(editors/creative/calendar WINDOWS USES editors/creative/preview layout/designservice
     TESTS_USE editors/creative/pages editors/creative/interaction sampleshop)
room(editors/assistant WINDOWS
     USES layout/auto layout/distribution editors/creative/dialogs operations/books operations/photolist operations/newproject
     TESTS_USE editors/creative/frame)
room(editors/creative/frame WINDOWS
     USES editors/assistant editors/creative/questions
          editors/creative/photos editors/creative/pages editors/creative/interaction editors/creative/content basket/model
          editors/creative/look editors/creative/extras editors/creative/calendar editors/creative/suggestions)

# home/: the main window and what it opens.
room(home/settings WINDOWS USES basket/model operations/upgrade)
room(home/contact WINDOWS USES shell/dialogs shell/reports TESTS_USE operations/pages)
room(home/startscreen WINDOWS USES operations/newproject products/windows)
room(home/designselection WINDOWS USES home/startscreen layout/designservice)
room(home/savedprojects USES operations/upgrade operations/photowall)
room(home/projectlist WINDOWS USES home/savedprojects editors/creative/questions editors/creative/preview basket/model)
room(home/window WINDOWS USES home/designselection basket/offers basket/feedback home/projectlist
     TESTS_USE sampleshop)

# ordering/: from "Kaufen" to the order number.
room(ordering/generation USES basket/pricing layout/designservice TESTS_USE operations/pages)
room(ordering/upload USES ordering/generation basket/account TESTS_USE sampleshop)
room(ordering/transfer WINDOWS USES ordering/upload basket/customer shell/services
     TESTS_USE sampleshop basket/ui home/window)
room(ordering/disc WINDOWS USES ordering/transfer TESTS_USE sampleshop basket/ui home/window)
room(ordering/payment WINDOWS USES ordering/transfer TESTS_USE sampleshop basket/ui home/window)

# app/: wiring.
room(app/start WINDOWS USES home/settings home/contact
     home/window editors/creative/frame products/windows projects/ui basket/ui ordering/payment ordering/disc
     TESTS_USE sampleshop)

# The stand-in for the shop's services: beside the program, which never links it.
room(sampleshop/calendars OUTSIDE USES platform/graphics)
# Of foundation/config it takes the scrambler alone.
room(sampleshop OUTSIDE USES sampleshop/calendars foundation/config platform/archive platform/images
     LIBRARIES PkgConfig::cpp-httplib)

test_support(USES platform/application platform/images foundation/config LIBRARIES Qt6::Network)
# Only input that comes by the window system waits when the program says so; Qt Test's is delivered at once.
foreach(target test_support app_start_test)
  target_link_libraries(${target} PRIVATE Qt6::GuiPrivate)
endforeach()
