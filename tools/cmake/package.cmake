# The settings of CPack, with which ./package makes a package for the Debian that it runs on and later ones. From its
# environment come BUILD, the folder of the build, DEPLOYMENT, a file that takes the place of the example's, and
# LIBRARIES, the packages that the program is linked to.
set(CPACK_GENERATOR DEB)
set(CPACK_CMAKE_GENERATOR Ninja)
set(CPACK_INSTALL_CMAKE_PROJECTS "$ENV{BUILD};okey;ALL;/;$ENV{BUILD};okey;deployment;/")
set(CPACK_STRIP_FILES ON)

# Each package replaces any older one: by the client's version, then by the time. "made" sorts after the "deb12" of
# old packages.
file(READ ${CMAKE_CURRENT_LIST_DIR}/../../assets/resources/buildConfig.json build)
string(JSON version GET "${build}" BuildVersion)
string(TIMESTAMP time %Y%m%d%H%M%S UTC)
set(CPACK_PACKAGE_NAME okey)
set(CPACK_PACKAGE_VERSION ${version}+made${time})
set(CPACK_PACKAGE_FILE_NAME okey)    # names CPack's own folder
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)

set(CPACK_DEBIAN_PACKAGE_SECTION games)
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "Turkish tile game for four, online")
set(CPACK_PACKAGE_DESCRIPTION "Okey with its lobby, tournaments, friends and wheels.")
# The owner's to fill in, as Debian's own tools ask for it.
set(CPACK_PACKAGE_CONTACT "$ENV{DEBFULLNAME} <$ENV{DEBEMAIL}>")
if("$ENV{DEBEMAIL}" STREQUAL "")
    set(CPACK_PACKAGE_CONTACT "not filled in (DEBFULLNAME and DEBEMAIL)")
endif()

file(READ ${CMAKE_CURRENT_LIST_DIR}/../../assets/art/palette.json palette)
string(JSON font GET "${palette}" type package)
set(CPACK_DEBIAN_PACKAGE_DEPENDS
    "ca-certificates, fonts-dejavu-core, ${font}, fonts-noto-color-emoji, xdg-utils, $ENV{LIBRARIES}")
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS xfonts-base)    # the X server draws the message boxes of SDL with its own fonts
